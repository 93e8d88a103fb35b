// CSV tables with a header row. Rows may be parsed on demand. To only look up values, use ParseCsv.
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
  const Texts& Rows() const { return rows_; }    // the rows as text; empty if all records were parsed at once
  const CSVRecord* GetRecord(size_t n) const;    // null if the record isn't parsed yet
  const CSVRecord* GetRecordFromRow(int index);  // parses the row on demand; null if there is no such row

  void AddHeaders(std::string header) { headers_.push_back(std::move(header)); }
  void AddRecord(CSVRecord record) { records_.push_back(std::move(record)); }
  void SetOriginRows(Texts rows);

  // Splits the row at all commas. Only if that doesn't give `count` fields, ignores commas within quotes, and removes
  // the quotes around fields.
  static Texts SplitFields(std::string_view row, size_t count);
  static CSVRecord CreateRecord(const Texts& headers, const Texts& fields);
  static std::string Unescape(std::string_view field);  // removes the surrounding quotes

 private:
  Texts headers_, rows_;
  std::vector<std::optional<CSVRecord>> records_;
};

namespace CSVLoader {

std::optional<CSVTable> LoadCSV(std::string_view path);  // loads a packaged file
CSVTable LoadCSVFromContent(std::string_view text);
CSVTable LoadCSVFromContentWithoutParse(std::string_view text);  // skips the second line, which describes the columns

}  // namespace CSVLoader

#endif
