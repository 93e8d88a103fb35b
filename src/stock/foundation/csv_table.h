// Tables as whole objects, whose columns are known and whose rows may be read one by one when they are needed. Who only
// looks up values is better served by ParseCsv.
#ifndef STOCK_FOUNDATION_CSV_TABLE_H
#define STOCK_FOUNDATION_CSV_TABLE_H

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class CSVRecord {
 public:
  void AddField(std::string header, std::string value) { record_.emplace(std::move(header), std::move(value)); }
  std::optional<std::string> GetField(std::string_view header) const;

 private:
  std::map<std::string, std::string, std::less<>> record_;
};

class CSVTable {
 public:
  using Texts = std::vector<std::string>;

  const Texts& Headers() const { return headers_; }
  const std::vector<std::optional<CSVRecord>>& Records() const { return records_; }
  const Texts& Rows() const { return rows_; }    // as text; none if all records were read at once
  const CSVRecord* GetRecord(size_t n) const;    // null if it was not read yet
  const CSVRecord* GetRecordFromRow(int index);  // reads it now; null if there is no such row

  void AddHeaders(std::string header) { headers_.push_back(std::move(header)); }
  void AddRecord(CSVRecord record) { records_.push_back(std::move(record)); }
  void SetOriginRows(Texts rows);

  // Commas in quotes don't part fields. Where no comma is in quotes, quotes stay as they are.
  static Texts SplitFields(std::string_view row, size_t count);
  static CSVRecord CreateRecord(const Texts& headers, const Texts& fields);
  static std::string Unescape(std::string_view field);  // without the quotes around it

 private:
  Texts headers_, rows_;
  std::vector<std::optional<CSVRecord>> records_;
};

namespace CSVLoader {

std::optional<CSVTable> LoadCSV(std::string_view path);  // of the package
CSVTable LoadCSVFromContent(std::string_view text);
CSVTable LoadCSVFromContentWithoutParse(std::string_view text);  // its second line explains the columns

}  // namespace CSVLoader

#endif
