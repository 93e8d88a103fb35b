#include "engine/store/csv.h"

#include <algorithm>

namespace engine {

namespace {

std::string_view TakeUntil(std::string_view ends, std::string_view& text) {
  std::string_view taken = text.substr(0, text.find_first_of(ends));
  text.remove_prefix(taken.size());
  return taken;
}

std::string TakeField(std::string_view& text) {
  std::string field;
  for (bool isDoubled = false; text.starts_with('"'); isDoubled = true) {
    if (isDoubled) field += '"';
    text.remove_prefix(1);
    field += TakeUntil("\"", text);
    if (!text.empty()) text.remove_prefix(1);
  }
  return field.append(TakeUntil(",\r\n", text));
}

std::vector<std::string> TakeRow(std::string_view& text, size_t usualFields) {
  std::vector<std::string> fields;
  fields.reserve(usualFields);
  fields.push_back(TakeField(text));
  while (text.starts_with(',')) {
    text.remove_prefix(1);
    fields.push_back(TakeField(text));
  }
  text.remove_prefix(std::min(text.find('\n'), text.size()));
  return fields;
}

}  // namespace

std::vector<CsvRow> ParseCsv(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  std::shared_ptr<const std::vector<std::string>> columns;
  std::vector<CsvRow> rows;
  for (;;) {
    text.remove_prefix(std::min(text.find_first_not_of("\r\n"), text.size()));
    if (text.empty()) return rows;
    std::vector<std::string> fields = TakeRow(text, columns ? columns->size() : 0);
    if (columns) rows.push_back(CsvRow(columns, std::move(fields)));
    else columns = std::make_shared<std::vector<std::string>>(std::move(fields));
  }
}

const std::string& CsvRow::operator[](std::string_view column) const {
  static const std::string none;
  size_t place = std::ranges::find(*columns_, column) - columns_->begin();
  return place < std::min(columns_->size(), fields_.size()) ? fields_[place] : none;
}

}  // namespace engine
