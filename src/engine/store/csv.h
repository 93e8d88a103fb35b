// Reads tables of comma-separated values. The first row names the columns.
#ifndef ENGINE_STORE_CSV_H
#define ENGINE_STORE_CSV_H

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class CsvRow {
 public:
  const std::string& operator[](std::string_view column) const;  // "" if there is no such field

 private:
  friend std::vector<CsvRow> ParseCsv(std::string_view);
  CsvRow(std::shared_ptr<const std::vector<std::string>> columns, std::vector<std::string> fields)
      : columns_(std::move(columns)), fields_(std::move(fields)) {}
  std::shared_ptr<const std::vector<std::string>> columns_;
  std::vector<std::string> fields_;
};

// A field in quotes may contain commas, line breaks, and "" for a quote. Empty lines are skipped.
std::vector<CsvRow> ParseCsv(std::string_view text);

}  // namespace engine
#endif
