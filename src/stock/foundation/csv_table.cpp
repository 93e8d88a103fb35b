/*
 * Turns CSV text into records that map headers to fields. Both content loaders cut the text into
 * lines and take the first one as headers. One then parses the rows at once; the other keeps them
 * as text, with an empty slot for each in records_, which GetRecordFromRow fills on first use.
 * Lines are cut before quotes are considered, so a quoted field can't contain a line break.
 */
#include "stock/foundation/csv_table.h"

#include <algorithm>

#include "foundation/res_manager.h"

namespace {

using Texts = CSVTable::Texts;

enum Quotes { AreLetters, HideCommas };
// An empty row gives one empty field. With HideCommas, the quotes themselves stay in the parts.
Texts SplitAtCommas(std::string_view row, Quotes quotes) {
  Texts parts(1);
  bool isQuoted = false;
  for (char letter : row) {
    if (letter == '"' && quotes == HideCommas) isQuoted = !isQuoted;
    if (letter == ',' && !isQuoted) parts.emplace_back();
    else parts.back() += letter;
  }
  return parts;
}

Texts LinesOf(std::string_view text) {
  Texts lines;
  for (size_t start = 0; start < text.size();) {
    // For the last line, find returns npos, and substr limits the length to what is left.
    std::string_view line = text.substr(start, text.find('\n', start) - start);
    start += line.size() + 1;
    while (line.starts_with('\r')) line.remove_prefix(1);
    while (line.ends_with('\r')) line.remove_suffix(1);
    if (!line.empty()) lines.emplace_back(line);
  }
  return lines;
}

// Returns a table that has only its headers, and the lines after the header row.
std::pair<CSVTable, Texts> Begin(std::string_view text) {
  CSVTable table;
  Texts lines = LinesOf(text);
  if (lines.empty()) return {};
  for (std::string& header : SplitAtCommas(lines[0], AreLetters)) table.AddHeaders(std::move(header));
  lines.erase(lines.begin());
  return {std::move(table), std::move(lines)};
}

}  // namespace

std::optional<std::string> CSVRecord::GetField(std::string_view header) const {
  auto found = record_.find(header);
  return found == record_.end() ? std::nullopt : std::optional(found->second);
}

const CSVRecord* CSVTable::GetRecord(size_t n) const {
  return n < records_.size() && records_[n] ? &*records_[n] : nullptr;
}

const CSVRecord* CSVTable::GetRecordFromRow(int index) {
  if (index < 0 || size_t(index) >= rows_.size()) return nullptr;
  // Slot n belongs to row n, provided that the table had no records before SetOriginRows.
  std::optional<CSVRecord>& record = records_[index];
  if (!record) record = CreateRecord(headers_, SplitFields(rows_[index], headers_.size()));
  return &*record;
}

void CSVTable::SetOriginRows(Texts rows) {
  records_.resize(records_.size() + rows.size());
  rows_ = std::move(rows);
}

Texts CSVTable::SplitFields(std::string_view row, size_t count) {
  Texts fields = SplitAtCommas(row, AreLetters);
  // With three headers, 2,"Cup",y fits at once and keeps its quotes, while 1,"Ball, red",x gives
  // four parts and is split again.
  if (fields.size() == count) return fields;
  fields = SplitAtCommas(row, HideCommas);
  for (std::string& field : fields) field = Unescape(field);
  return fields;
}

CSVRecord CSVTable::CreateRecord(const Texts& headers, const Texts& fields) {
  CSVRecord record;
  // Surplus fields are dropped, and headers without a field get no entry. If a header occurs
  // twice, emplace keeps the first value.
  for (size_t i = 0; i < std::min(headers.size(), fields.size()); i++) record.AddField(headers[i], fields[i]);
  return record;
}

std::string CSVTable::Unescape(std::string_view field) {
  // The size check keeps a single quote from counting as both ends.
  bool isQuoted = field.size() > 1 && field.starts_with('"') && field.ends_with('"');
  return std::string(isQuoted ? field.substr(1, field.size() - 2) : field);
}

std::optional<CSVTable> CSVLoader::LoadCSV(std::string_view path) {
  if (!ResManager::IsExist(path)) return std::nullopt;
  return LoadCSVFromContent(ResManager::Load<std::string>(path));
}

CSVTable CSVLoader::LoadCSVFromContent(std::string_view text) {
  auto [table, rows] = Begin(text);
  for (const std::string& row : rows)
    table.AddRecord(CSVTable::CreateRecord(table.Headers(), CSVTable::SplitFields(row, table.Headers().size())));
  return std::move(table);
}

CSVTable CSVLoader::LoadCSVFromContentWithoutParse(std::string_view text) {
  auto [table, rows] = Begin(text);
  if (!rows.empty()) rows.erase(rows.begin());
  table.SetOriginRows(std::move(rows));
  return std::move(table);
}
