/*
 * Tests CSV tables that are parsed at once, on demand, and from the packaged resources.
 */
#include "stock/foundation/csv_table.h"

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "stock/game/names_and_limits.h"

TEST(CsvTableTest, ReadsRecords) {
  // The blank line is skipped, and the second id column is ignored in favour of the first. Row 1
  // has a comma within quotes, so it is split again and loses its quotes; row 2 fits the three
  // headers and keeps them. Row 3 is too short and row 4 too long.
  CSVTable table = CSVLoader::LoadCSVFromContent("id,name,id\r\n\r\n1,\"Ball, red\",x\r\n2,\"Cup\",y\n3,Pen\n4,a,b,c");
  EXPECT_EQ(table.Headers(), (std::vector<std::string>{"id", "name", "id"}));
  ASSERT_EQ(table.Records().size(), 4u);
  const char* names[] = {"Ball, red", "\"Cup\"", "Pen", "a"};
  for (int i = 0; i < 4; i++) {
    EXPECT_EQ(table.GetRecord(i)->GetField("id"), std::to_string(i + 1));
    EXPECT_EQ(table.GetRecord(i)->GetField("name"), names[i]);
  }
  EXPECT_EQ(table.GetRecord(0)->GetField("price"), std::nullopt);
  EXPECT_FALSE(table.GetRecord(4));
  EXPECT_TRUE(CSVLoader::LoadCSVFromContent("").Records().empty());
}

TEST(CsvTableTest, ReadsRowsWhenTheyAreNeeded) {
  CSVTable table = CSVLoader::LoadCSVFromContentWithoutParse("id,name\nnumber,text\n1,Ball\n2,Cup");
  EXPECT_EQ(table.Rows().size(), 2u);
  // The slot for row 1 exists, but is still empty.
  EXPECT_FALSE(table.GetRecord(1));
  EXPECT_EQ(table.GetRecordFromRow(1)->GetField("name"), "Cup");
  // Equal pointers show that the parsed record is stored in the slot, not made anew.
  EXPECT_EQ(table.GetRecordFromRow(1), table.GetRecord(1));
  for (int index : {-1, 2}) EXPECT_FALSE(table.GetRecordFromRow(index));
}

TEST(CsvTableTest, ReadsTablesOfThePackage) {
  engine::inside::OpenPackage("resources");
  auto table = CSVLoader::LoadCSV(GameConfig::Config::ItemConfig);
  ASSERT_TRUE(table);
  EXPECT_FALSE(table->GetRecord(0)->GetField("prefab").value_or("").empty());
  EXPECT_FALSE(CSVLoader::LoadCSV("Main/Json/Missing.csv"));
}
