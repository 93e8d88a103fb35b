// Saving and file formats: JSON, records, preferences, files, archives; also web requests.
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>
#include <zip.h>

#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>

#include "engine/log.h"
#include "engine/run/frame.h"
#include "engine/run/posted.h"
#include "engine/store/binary.h"
#include "engine/store/cipher.h"
#include "engine/store/csv.h"
#include "engine/store/file.h"
#include "engine/store/files.h"
#include "engine/store/formats.h"
#include "engine/store/journal.h"
#include "engine/store/killed_test.h"
#include "engine/store/prefs.h"
#include "engine/store/record.h"
#include "engine/store/web.h"
#include "stock/foundation/archive.h"

using namespace engine;

namespace {

namespace fs = std::filesystem;

// Fails the test with the parser's message but returns an empty Json, so the test can go on.
Json Parsed(std::string_view text) {
  std::string message;
  auto json = Json::Parse(text, "test.json", message);
  EXPECT_TRUE(json) << message;
  return json.value_or(Json());
}

// Gives each test a folder named after the process and collects the logged errors. The folder is
// removed afterwards, so each test starts without files of the one before.
class StoreTest : public testing::Test {
 protected:
  StoreTest() {
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) errors.push_back(text);
      return false;
    });
  }
  ~StoreTest() override {
    // The listener holds a pointer to this test, so it has to go before the test does.
    ListenToLog({});
    fs::remove_all(path);
  }

  // Must stay above the folder, which is initialized from it.
  std::string path = fs::temp_directory_path() / ("calmo-store-test-" + std::to_string(getpid()));
  Folder folder{path};
  std::vector<std::string> errors;
};

}  // namespace

// ---- JSON

TEST(JsonTest, WritesWhatItRead) {
  const char* cases[][2] = {
      {" { \"b\" : 1 , \"a\" : [ true , null , \"x\" ] } ", R"({"b":1,"a":[true,null,"x"]})"},
      {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
      {"[0.1,3.0,-2.5e3,1e300,9007199254740993]", "[0.1,3.0,-2500.0,1e+300,9007199254740993]"},
      {R"("\u00e9\ud83d\ude00\ud83d \"\\\/\n\u0001")", "\"\u00e9\U0001F600\uFFFD \\\"\\\\/\\n\\u0001\""},
      {"\xEF\xBB\xBF{}", "{}"},
  };
  // The pairs show the rules: a repeated name keeps its first place but takes the last value, 3.0
  // stays a real number, an integer beyond the exact range of a double keeps all its digits, half
  // of a surrogate pair becomes U+FFFD, and a byte order mark is skipped.
  for (auto [text, written] : cases) EXPECT_EQ(Parsed(text).ToText(), written);
  // A float must be written with its own few digits, not as the longer double it is converted to.
  EXPECT_EQ(Json(0.1f).ToText(), "0.1");
}

TEST(JsonTest, ReportsTheLineOfSyntaxErrors) {
  const char* cases[] = {"",      "{",   "[1,]",  "{\"a\":1,}", "{a:1}",   "01",        "-",   "1.",      "1e",
                         "1e999", "nul", "[1] 2", "\"a\nb\"",   "\"\\x\"", "\"\\u12\"", "\"a", "// no\n1"};
  // Each text is wrong on its first line, even those with a line break. The last one shows that
  // comments are errors unless they are allowed.
  for (const char* text : cases) {
    std::string message;
    EXPECT_FALSE(Json::Parse(text, "test.json", message)) << text;
    EXPECT_TRUE(message.starts_with("test.json:1: ")) << message;
  }
  std::string message;
  EXPECT_FALSE(Json::Parse("{\n\"a\": 1\n\"b\": 2}", "test.json", message));
  EXPECT_TRUE(message.starts_with("test.json:3: ")) << message;
  // A million open brackets must end in an error and not in a stack overflow.
  EXPECT_FALSE(Json::Parse(std::string(1'000'000, '['), "test.json", message));
}

TEST(JsonTest, ListsUnreadMembersWithTheirLines) {
  std::string message;
  const char* text = "{ // a scene\n\"Bath\": {\n\"speed\": 3,\n\"sped\": 4 }, // a slip\n\"Lid\": {\"x\": 1} }";
  auto scene = Json::Parse(text, "Bath.json", message, Json::Comments::Allowed);
  ASSERT_TRUE(scene) << message;
  // Looking up a member marks it as read. So "sped" remains as a likely slip, and "Lid" is listed
  // as a whole, without its member "x".
  EXPECT_EQ(scene->Find("Bath")->Find("speed")->Int(), 3);
  std::string unread;
  for (const Json::Member* member : scene->Unread()) unread += member->name + " " + member->value.Where() + ", ";
  EXPECT_EQ(unread, "sped Bath.json:4, Lid Bath.json:5, ");
}

TEST(JsonTest, FindsEachOfManyMembers) {
  Json json;
  // 7 and 1000 have no common factor, so each name from 0 to 999 comes up exactly once, in mixed
  // order. The second one added is "7", which shows that members keep the order in which they were
  // added.
  for (int i = 0; i < 1000; i++) json[std::to_string(i * 7 % 1000)] = i;
  for (int i = 0; i < 1000; i++) EXPECT_EQ(json.Find(std::to_string(i * 7 % 1000))->Int(), i);
  EXPECT_EQ(json.AllMembers()[1].name, "7");
  EXPECT_FALSE(json.Find("1000"));
}

// ---- Records

namespace {

struct Food {
  std::string name;
  int coins = 5;
  RECORD(name, coins)
};

// Has a field for each kind of value that records can convert here: optional, nested, list, map,
// enum and the engine's own types. The order in RECORD is the order in the written JSON.
struct Pet {
  std::optional<std::string> name;
  float scale = 1;
  std::vector<Food> meals;
  std::map<std::string, std::vector<int>> counts;
  Ease ease = Ease::Linear;
  Vec place;
  Color color;
  DateTime hatched;
  Json rest;
  RECORD(name, scale, meals, counts, ease, place, color, hatched, rest)
};

}  // namespace

TEST_F(StoreTest, RecordsAreConvertedToJsonAndBack) {
  Pet pet;
  pet.scale = 0.1f;
  pet.meals = {{"milk"}};
  pet.counts["a"] = {1, 2};
  pet.place = {1, 2.5};
  const char* written =
      R"({"name":null,"scale":0.1,"meals":[{"name":"milk","coins":5}],"counts":{"a":[1,2]},"ease":"Linear",)"
      R"("place":{"x":1.0,"y":2.5,"z":0.0},"color":{"r":1.0,"g":1.0,"b":1.0,"a":1.0},)"
      R"("hatched":"01/01/1970 00:00:00","rest":null})";
  EXPECT_EQ(ToJson(pet).ToText(), written);
  Pet copy;
  EXPECT_TRUE(FromJson(Parsed(written), copy));
  // Pet isn't compared directly. Writing the copy again must give the same text, which covers
  // every field.
  EXPECT_EQ(ToJson(copy).ToText(), written);

  // Only some members are given. Missing ones keep their value, [7] changes x and leaves y at 2.5,
  // a color may be a short hex text, and the unknown "new" is ignored without an error.
  const char* changes = R"({"name":"Bo","ease":"OutBounce","place":[7],"color":"#f00","rest":{"a":[1]},"new":1})";
  EXPECT_TRUE(FromJson(Parsed(changes), pet));
  EXPECT_EQ(pet.name, "Bo");
  EXPECT_EQ(pet.ease, Ease::OutBounce);
  EXPECT_EQ(pet.place, Vec(7, 2.5));
  EXPECT_EQ(pet.color, Color(1, 0, 0));
  EXPECT_EQ(pet.rest.ToText(), R"({"a":[1]})");
  EXPECT_EQ(pet.scale, 0.1f);
  EXPECT_TRUE(errors.empty());
}

TEST_F(StoreTest, TimesAreReadInSeconds) {
  Seconds pause{};
  EXPECT_TRUE(FromJson(Parsed("0.5"), pause));
  EXPECT_EQ(pause, 0.5s);
}

TEST_F(StoreTest, RecordsLogValuesOfTheWrongType) {
  Pet pet;
  FromJson(Parsed(R"({"scale":"big","meals":[{"coins":1.5},{"coins":3000000000}],"ease":"Liner","name":3})"), pet);
  // One error each for the text as scale, the fraction 1.5 and the 3000000000 that doesn't fit
  // into an int, the unknown ease and the number as name. The fields keep what they had, and the
  // second meal still exists with its default of 5 coins.
  EXPECT_EQ(errors.size(), 5u);
  EXPECT_EQ(pet.scale, 1);
  EXPECT_EQ(pet.meals.at(1).coins, 5);
  EXPECT_EQ(pet.name, std::nullopt);
}

// ---- Preferences

TEST_F(StoreTest, PreferencesAreSavedAndLoaded) {
  std::string story(100'000, 'x');
  // The first round reads from the object that set the values, the second from a new one that has
  // to load them from the files.
  for (int start = 0; start < 2; start++) {
    Preferences prefs(path + "/prefs");
    if (start == 0) {
      prefs.SetInt("level", 12);
      prefs.SetReal("volume", 0.5);
      prefs.SetText("name", "Bo");
      prefs.SetText("story", story);
      prefs.SetText("shorter", story);
      // The short text must win over the long one set before it, also after loading.
      prefs.SetText("shorter", "x");
      prefs.SetInt("gone", 1);
      prefs.Delete("gone");
      prefs.Save();
    }
    EXPECT_EQ(prefs.GetInt("level"), 12);
    EXPECT_EQ(prefs.GetReal("volume"), 0.5f);
    EXPECT_EQ(prefs.GetText("name"), "Bo");
    EXPECT_EQ(prefs.GetText("story"), story);
    EXPECT_EQ(prefs.GetText("shorter"), "x");
    // A value of another kind counts as missing, so the given default is returned.
    EXPECT_EQ(prefs.GetText("level", "of another kind"), "of another kind");
    EXPECT_EQ(prefs.GetInt("gone", -1), -1);
    EXPECT_FALSE(prefs.Has("gone"));
  }
  Preferences(path + "/prefs").DeleteAll();
  EXPECT_FALSE(Preferences(path + "/prefs").Has("story"));
}

// Kills the game at different moments. Each value must then be the last one that was set, or the one that was just
// being set.
TEST_F(StoreTest, PreferencesSurviveACrashAtAnyMoment) {
  // Short and long texts, which are stored in different files
  auto textOf = [](int i) { return std::string(i % 2 ? 10 : 3000, char('a' + i % 26)); };
  int written = 0;
  for (int round = 0; round < 60; round++) {
    // The step counts run through 60 different numbers from 1 to 100, so the kills come at
    // different points between two saves. The result is added up, because each round goes on where
    // the last one ended.
    written += KillAfter(1 + round * 7919 % 100, [&](auto stepDone) {
      Preferences prefs(path + "/prefs");
      // A step counts as done only after both values are set. A kill between them leaves the count
      // one ahead of the text, which is why the checks below look at each on its own.
      for (int i = written + 1;; i++, stepDone()) {
        prefs.SetInt("count", i);
        prefs.SetText("text", textOf(i));
        // Most rounds are killed with values that were set after the last Save, and those must
        // survive as well.
        if (i % 100 == 0) prefs.Save();
      }
    });
    Preferences prefs(path + "/prefs");
    int count = prefs.GetInt("count");
    std::string text = prefs.GetText("text");
    ASSERT_TRUE(count == written || count == written + 1) << count << " instead of " << written;
    ASSERT_TRUE(text == textOf(written) || text == textOf(written + 1)) << text.size() << " in round " << round;
  }
}

namespace {

// Simulates a full disk: no file grows beyond this size. What fits is still written.
class FullDisk {
 public:
  explicit FullDisk(rlim_t mostBytes) {
    // Writing beyond the limit normally kills the process with this signal. When it is ignored,
    // the write fails with an error instead, as on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before_);
    rlimit full = before_;
    // Only the soft limit is lowered, so the destructor may raise it again without special rights.
    full.rlim_cur = mostBytes;
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before_); }

 private:
  rlimit before_{};
};

// Each win adds 10 characters to the text and then one coin. The text comes first, so after a
// crash or a failed write the coins may be one behind but not ahead.
void Win(Preferences& prefs, int count = 1) {
  for (int i = 0; i < count; i++) {
    prefs.SetText("won", prefs.GetText("won") + "SomeLevel,");
    prefs.SetInt("coins", prefs.GetInt("coins") + 1);
    prefs.Save();
  }
}
int CountWins(const Preferences& prefs) { return int(prefs.GetText("won").size() / 10); }

}  // namespace

// After a full disk, all values must be from the same moment, just before the disk was full.
TEST_F(StoreTest, FullDisksLoseNothingThatWasSavedEarlier) {
  // Gives texts of 300, 950, 990 and 2000 characters, and disks that are full at once or after a
  // few more entries.
  for (int won : {30, 95, 99, 200})
    for (int room : {0, 15, 60, 900}) {
      folder.Remove("prefs");
      {
        // The object is destroyed at the end of the statement, so the file is finished before its
        // size is taken. Win() needs a reference it can change, which a plain temporary can't
        // give.
        Win(*std::make_unique<Preferences>(path + "/prefs"), won);
      }
      const size_t size = folder.Read("prefs")->size();
      KillAfter(5, [&](auto stepDone) {
        // The limit is the file's present size plus some room, so writing fails in the middle of
        // the wins that follow.
        FullDisk disk(size + room);
        for (Preferences prefs(path + "/prefs");; stepDone()) Win(prefs);
      });
      const Preferences prefs(path + "/prefs");
      EXPECT_GE(CountWins(prefs), won) << room;
      EXPECT_TRUE(prefs.GetInt("coins") == CountWins(prefs) || prefs.GetInt("coins") == CountWins(prefs) - 1) << room;
    }
}

TEST_F(StoreTest, FailedWritesAreRepeatedWhenTheDiskHasRoomAgain) {
  for (bool isDamaged : {false, true}) {
    folder.Remove("prefs");
    {
      Win(*std::make_unique<Preferences>(path + "/prefs"), 20);
    }
    std::string bytes = folder.Read("prefs").value();
    // The last entry is the 20th coin. Losing it is why 29 coins are expected at the end, while
    // the text has all 30 wins.
    bytes.resize(bytes.size() - 5);  // as if the game had died while it wrote an entry
    // Also damages an early entry, not just the unfinished last one. This is the case that must
    // leave a backup in prefs.broken.
    if (isDamaged) bytes[bytes.find("SomeLevel")] = 's';
    folder.Write("prefs", bytes);
    {
      auto disk = std::make_unique<FullDisk>(isDamaged ? 100 : bytes.size() + 15);  // part of the next entry fits
      Preferences prefs(path + "/prefs");
      Win(prefs, 10);
      EXPECT_TRUE(prefs.HasUnsavedChanges());
      EXPECT_EQ(errors.size(), 1u) << "the error must be logged only once";
      // Lifts the limit while the preferences still exist, so they can write the unsaved changes
      // before or while they are destroyed at the end of this block.
      disk = nullptr;
    }
    {
      const Preferences prefs(path + "/prefs");
      EXPECT_EQ(CountWins(prefs), 30);
      EXPECT_EQ(prefs.GetInt("coins"), 29) << "the coin that was being saved when the game died is lost";
    }
    EXPECT_EQ(folder.List(""), isDamaged ? (std::vector<std::string>{"prefs", "prefs.broken", "prefs.texts"})
                                         : (std::vector<std::string>{"prefs", "prefs.texts"}));
    // The second round expects exactly one error again.
    errors.clear();
  }
}

// Earlier versions moved a text to prefs.texts when it grew long.
TEST_F(StoreTest, TextsOfEarlierVersionsSurviveAnyDamagedByte) {
  const std::string before(900, 'a'), longer(2000, 'b'), now(2010, 'c');
  {
    // Writes the two files directly through the journal, since the old layout has to be made by
    // hand: the text moves to prefs.texts, is deleted from prefs and then changes once more.
    inside::Journal values(path + "/prefs"), longTexts(path + "/prefs.texts");
    values.BeginWriting();
    longTexts.BeginWriting();
    values.Set("won", before);
    longTexts.Set("won", longer);
    values.Delete("won");
    longTexts.Set("won", now);
  }
  const std::string bytes = folder.Read("prefs").value();
  // The first 920 bytes are mostly the long run of "a", where a sample is enough. The bytes after
  // it are tried one by one, because damage to the deletion could bring the old text back.
  for (size_t i = 0; i < bytes.size(); i += i < 920 ? 50 : 1) {
    std::string damaged = bytes;
    damaged[i] ^= 4;
    folder.Write("prefs", damaged);
    Preferences prefs(path + "/prefs");
    ASSERT_TRUE(prefs.GetText("won") == now) << i;
    // A new value must win over both files, too. Afterwards the expected text is set again,
    // because the loop restores only prefs and not prefs.texts.
    prefs.SetText("won", now + "d");
    ASSERT_TRUE(prefs.GetText("won") == now + "d") << i;
    prefs.SetText("won", now);
  }
}

TEST_F(StoreTest, DamageLosesOneValueAndKeepsABackup) {
  {
    Preferences prefs(path + "/prefs");
    for (const char* key : {"first", "second", "third"}) prefs.SetText(key, "value of " + std::string(key));
  }
  std::string damaged = folder.Read("prefs").value();
  // Changes one letter inside the value, so the entry can still be found but is no longer what was
  // written.
  damaged[damaged.find("value of second")] = 'V';
  folder.Write("prefs", damaged);
  // The second start reads what the first one left behind, so the loss must stay limited to one
  // value after the repair.
  for (int start = 0; start < 2; start++) {
    Preferences prefs(path + "/prefs");
    EXPECT_TRUE(prefs.Has("first"));
    EXPECT_FALSE(prefs.Has("second"));
    EXPECT_TRUE(prefs.Has("third"));
  }

  folder.Write("prefs", "this was never a file of ours");
  EXPECT_FALSE(Preferences(path + "/prefs").Has("first"));
  // The backup of the damaged file must survive the second incident, which gets a file name of its
  // own.
  EXPECT_EQ(folder.Read("prefs.broken"), damaged);
  EXPECT_EQ(folder.Read("prefs.broken2"), "this was never a file of ours");
}

TEST_F(StoreTest, UnreadablePreferencesAreNotOverwritten) {
  // Long enough to be stored in prefs.texts, so the loop makes each of the two files unreadable
  // once.
  const std::string story(5000, 'x');
  Preferences(path + "/prefs").SetInt("level", 12);
  Preferences(path + "/prefs").SetText("story", story);
  for (const char* name : {"prefs", "prefs.texts"}) {
    const fs::path file = folder.PathOf(name);
    fs::rename(file, path + "/elsewhere");
    fs::create_symlink(file, file);  // a link to itself, which not even root can open
    {
      // The game must be able to go on with values in memory, while Save leaves the file it
      // couldn't read alone.
      Preferences prefs(path + "/prefs");
      prefs.SetInt("level", 1);
      prefs.SetText("story", "short");
      prefs.Save();
      EXPECT_EQ(prefs.GetInt("level"), 1);
    }
    EXPECT_TRUE(fs::is_symlink(file)) << name;
    // Renaming replaces the link itself, so the old file is back and must still have its values
    // from before.
    fs::rename(path + "/elsewhere", file);
    Preferences prefs(path + "/prefs");
    EXPECT_EQ(prefs.GetInt("level"), 12) << name;
    EXPECT_TRUE(prefs.GetText("story") == story) << name;
  }
  // One error for each of the two files, although values were set and saved several times.
  EXPECT_EQ(errors.size(), 2u);
}

TEST_F(StoreTest, UnwritablePreferencesLogOneError) {
  // A plain file stands where the folder would have to be, so nothing can be written below it.
  folder.Write("file", "");
  for (Preferences prefs(path + "/file/prefs"); prefs.GetInt("count") < 2000;)
    prefs.SetInt("count", prefs.GetInt("count") + 1);
  // Runs what was posted during the loop, so errors that come from there are counted, too.
  RunPosted();
  EXPECT_EQ(errors, std::vector{"Can't write " + path + "/file/prefs: nothing is saved for now"});
}

// ---- Files

TEST_F(StoreTest, FilesAreReadAsTheyWereWritten) {
  EXPECT_TRUE(folder.Write("Pet/Info.json", "{}"));
  EXPECT_TRUE(folder.Write("Pet/Other.json", "1"));
  EXPECT_TRUE(folder.Write("Pet/Other.json", "2"));
  EXPECT_EQ(folder.Read("Pet/Other.json"), "2");
  EXPECT_EQ(folder.List("Pet"), (std::vector<std::string>{"Info.json", "Other.json"}));

  // Setting aside renames the file and keeps its content, so a damaged file doesn't get lost.
  folder.SetAside("Pet/Info.json");
  EXPECT_FALSE(folder.Exists("Pet/Info.json"));
  EXPECT_TRUE(folder.Exists("Pet/Info.json.broken"));
  folder.Remove("Pet");
  EXPECT_TRUE(folder.List("").empty());
  // A missing file is a normal case: the result is empty and no error is logged.
  EXPECT_EQ(folder.Read("Pet/Info.json"), std::nullopt);
  EXPECT_TRUE(errors.empty());
}

TEST_F(StoreTest, FilesAreReadableOnlyByTheirOwner) {
  const std::string path = DataFolder().PathOf("notes");
  std::ofstream(path) << "of an older version";
  fs::permissions(path, fs::perms(0644));
  // Opening an existing file must take away the rights of others, not just creating a new one.
  // Write() must keep it that way.
  inside::File::ToAppend(path);
  EXPECT_EQ(fs::status(path).permissions(), fs::perms(0600));
  ASSERT_TRUE(DataFolder().Write("notes", "new"));
  EXPECT_EQ(fs::status(path).permissions(), fs::perms(0600));
}

TEST_F(StoreTest, OnlyOneGameAtATimeCanLockTheDataFolder) {
  auto lock = [&] {
    UseDataFolder(path + "/calmo");
    return LockDataFolder();
  };
  // The other process reports its step only if it got the lock, and then waits to be killed while
  // it holds it.
  KillAfter(1, [&](auto stepDone) {
    if (lock()) stepDone(), pause();
  });
  ASSERT_TRUE(lock());  // the killed game has left no lock behind
  // Now this process holds the lock, so the other one reports its step only if it was refused.
  KillAfter(1, [&](auto stepDone) {
    if (!lock()) stepDone(), pause();
  });
}

TEST_F(StoreTest, RejectsInvalidNamesAndPathsOutsideTheFolder) {
  // Names may not leave the folder, and also not contain spaces, backslashes, line breaks, letters
  // beyond ASCII or empty parts. PathOf and Write log one error each.
  for (const char* name : {"", "/etc/passwd", "..", "a/../../b", "a//b", "a/", ".", "a\\b", "a b", "\u00e9", "a\nb"}) {
    errors.clear();
    EXPECT_EQ(folder.PathOf(name), "") << name;
    EXPECT_FALSE(folder.Write(name, "x")) << name;
    EXPECT_EQ(errors.size(), 2u) << name;
  }
}

// ---- Archives

namespace {

// Builds an archive in a file and returns its bytes. A name that ends in a slash becomes an empty
// folder. An existing file at the path is replaced, so tests can use the same path repeatedly.
std::string Zipped(const std::string& path, std::initializer_list<std::pair<const char*, std::string_view>> files) {
  zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (auto [name, text] : files) {
    if (name[std::strlen(name) - 1] == '/') zip_dir_add(archive, name, 0);
    else zip_file_add(archive, name, zip_source_buffer(archive, text.data(), text.size(), 0), 0);
  }
  // The texts aren't copied when they are added. They are read only here, so they must live until
  // this call.
  zip_close(archive);
  std::ifstream in(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

}  // namespace

TEST_F(StoreTest, ArchivesAreUnpackedWholeOrNotAtAll) {
  fs::create_directories(path + "/Cache");
  std::string good = Zipped(path + "/a.zip", {{"empty/", ""}, {"Eyes/1.png", "pixels"}, {"list.txt", ""}});
  EXPECT_TRUE(Unzip(good, folder, "Cache/Res"));
  // Unpacking again over an existing folder must work as well.
  EXPECT_TRUE(Unzip(good, folder, "Cache/Res"));
  EXPECT_EQ(folder.Read("Cache/Res/Eyes/1.png"), "pixels");
  EXPECT_EQ(folder.List("Cache/Res"), (std::vector<std::string>{"Eyes", "empty", "list.txt"}));
  EXPECT_TRUE(errors.empty());

  std::string broken = good;
  // The content no longer matches the checksum in the archive.
  broken[broken.find("pixels")] = 'P';
  for (const std::string& bad :
       {broken, good.substr(0, good.size() / 2), std::string("no archive"), std::string(),
        Zipped(path + "/a.zip", {{"large", std::string(200'000, 'x')}}),
        Zipped(path + "/a.zip", {{"a", "1"}, {"../out", "2"}}), Zipped(path + "/a.zip", {{"/tmp/calmo-out", "2"}})}) {
    EXPECT_FALSE(Unzip(bad, folder, "Cache/Bad", 100'000));
    // Nothing may be left of the failed archive, not even the valid "a" that comes before the
    // forbidden "../out". Only the earlier Res stays.
    EXPECT_EQ(folder.List("Cache"), std::vector<std::string>{"Res"});
  }
  EXPECT_EQ(errors.size(), 7u);
}

// ---- Formats

TEST(FormatsTest, WritesNumbers) {
  EXPECT_EQ(WithDigits(7, 2), "07");
  EXPECT_EQ(WithDigits(-7, 2), "-07");
  EXPECT_EQ(WithDigits(123, 2), "123");
  EXPECT_EQ(WithDecimals(2.5, 2), "2.50");
  // Negative numbers aren't shortened, and full thousands get no decimals. 1999 is rounded to
  // "2.00K", while an exact 2000 gives "2K".
  std::pair<std::int64_t, const char*> shortNumbers[] = {
      {-1500, "-1500"}, {999, "999"},         {1500, "1.50K"},         {2000, "2K"},
      {1999, "2.00K"},  {2'500'000, "2.50M"}, {1'500'000'000, "1.00B"}};
  for (auto [number, text] : shortNumbers) EXPECT_EQ(ShortNumber(number), text);
  EXPECT_EQ(ParseNumber("-0.25"), -0.25);
  // The whole text must be a number: spaces, trailing letters, a decimal comma and "nan" are
  // refused.
  for (const char* text : {"", "1,5", "1.5x", " 1", "nan"}) EXPECT_EQ(ParseNumber(text), std::nullopt) << text;
}

TEST(FormatsTest, ReadsAndWritesDates) {
  DateTime time{2024, 2, 29, 18, 5, 0};
  EXPECT_EQ(DateText(time), "2024-02-29");
  EXPECT_EQ(DateTimeText(time), "02/29/2024 18:05:00");
  EXPECT_EQ(ParseDateTime("02/29/2024 18:05:00"), time);
  EXPECT_EQ(ParseDateTime("2024-02-29"), (DateTime{2024, 2, 29}));
  EXPECT_EQ(LocalTime(UnixSecondsOf(time)), time);
  // Counts calendar days and not hours: only 25 hours lie between the two, but February 29 is in
  // between.
  EXPECT_EQ(DaysBetween({2024, 2, 28, 23}, {2024, 3, 1}), 2);
  for (const char* text : {"", "2023-02-29", "2024-2", "2024-02-29 ", "02/29/2024 24:00:00", "02/29/2024", "-1-01-01"})
    EXPECT_EQ(ParseDateTime(text), std::nullopt) << text;
}

TEST(FormatsTest, ReadsTables) {
  // The table has a blank line, both kinds of line ends, doubled quotes, a comma and a line break
  // inside quotes, and a row with a value too many. Of the two columns named "id" the first one
  // counts, and an unknown column gives an empty text.
  auto rows = ParseCsv("id,name,id\r\n\r\n1,\"Ball, \"\"red\"\"\nand round\",x\r\n2,\"\"\"a\"\"\"\n3,plain,y,more");
  ASSERT_EQ(rows.size(), 3u);
  EXPECT_EQ(rows[0]["id"], "1");
  EXPECT_EQ(rows[0]["name"], "Ball, \"red\"\nand round");
  EXPECT_EQ(rows[1]["name"], "\"a\"");
  EXPECT_EQ(rows[2]["name"], "plain");
  EXPECT_EQ(rows[2]["price"], "");
}

TEST(FormatsTest, BinaryReaderRejectsTooLargeCounts) {
  // A count of 2, followed by the floats 1 and 2. The length is given because the text contains
  // zero bytes.
  std::string bytes("\2\0\0\0\0\0\x80\x3f\0\0\0\x40", 12);
  BinaryReader in(bytes);
  EXPECT_EQ(in.ReadCount(sizeof(float)), 2u);
  EXPECT_EQ(in.Read<float>(), 1);
  EXPECT_EQ(in.Read<float>(), 2);
  EXPECT_TRUE(in.IsRight());
  // Reading past the end gives 0 and marks the reader as wrong, so a caller may check once after
  // reading everything.
  EXPECT_EQ(in.Read<int>(), 0);
  EXPECT_FALSE(in.IsRight());
  // Only 8 bytes follow the count. 3 floats would need 12, and with the largest count the size in
  // bytes doesn't even fit into 32 bits. Such a count must become 0 before anyone reserves memory
  // for it.
  for (const char* count : {"\3\0\0\0", "\xff\xff\xff\xff"}) {
    BinaryReader lying(std::string_view(bytes.replace(0, 4, count, 4)));
    EXPECT_EQ(lying.ReadCount(sizeof(float)), 0u);
    EXPECT_FALSE(lying.IsRight());
  }
}

TEST(FormatsTest, ComputesMd5Base64AndEncryption) {
  EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  std::pair<const char*, const char*> base64[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}};
  for (auto [text, coded] : base64) {
    EXPECT_EQ(ToBase64(text), coded);
    EXPECT_EQ(FromBase64(coded), text);
  }
  // Padding must be complete and at the end, and nothing may follow it, not even a line break.
  for (const char* text : {"Zg=", "Zg", "Z===", "Z=g=", "Zg==Zg==", "Zm8\n"})
    EXPECT_EQ(FromBase64(text), std::nullopt) << text;

  const char* key = "0123456789abcdef";
  EXPECT_EQ(ToBase64(*Encrypt("hello", key)), "Z0x+8454yr2c7JwSWCOmOQ==");
  for (size_t size : {0, 15, 16, 1000}) {
    std::string text(size, 'x'), coded = *Encrypt(text, key);
    // Padding is added even when the text fills its blocks: 15 characters give 16 bytes, but 16
    // give 32, and 1000 give 1008.
    EXPECT_EQ(coded.size(), size / 16 * 16 + 16);
    EXPECT_EQ(Decrypt(coded, key), text);
  }
  // 12 bytes aren't a whole number of blocks, so this can't be an encrypted text.
  EXPECT_EQ(Decrypt("a plain text", key), std::nullopt);
  EXPECT_EQ(Encrypt("hello", "short key"), std::nullopt);
}

// ---- Web

TEST(WebTest, RepliesOnTheNextFrame) {
  // Static, so the lambda below can use it without a capture. It is cleared in case the test is
  // repeated in the same process.
  static std::vector<WebReply> replies;
  replies.clear();
  auto keep = [](const WebReply& reply) { replies.push_back(reply); };
  ScriptedWeb scripted;
  HostedWeb hosted({"example.com"});
  scripted.replies = {{"/login", {.status = 200, .body = "hello"}}};
  scripted.Send({.url = "https://example.com/login/" + ForUrl("a/b \u00e9"), .body = "{}"}, keep);
  // No reply is scripted for this address, so it must get an error and not silence.
  scripted.Send({.url = "https://example.com/other"}, keep);
  // These three must be refused: a request without TLS, a host that only looks allowed because the
  // name before the @ is a user name, and a header whose line break would add another header.
  hosted.Send({.url = "http://example.com/"}, keep);
  hosted.Send({.url = "https://example.com@elsewhere.com/"}, keep);
  hosted.Send({.url = "https://example.com/", .headers = {{"Name", "a\r\nOther: b"}}}, keep);
  // No callback may run inside Send, not even for a request that is refused at once. Callers can
  // rely on getting the reply in a later frame.
  EXPECT_TRUE(replies.empty());
  NextFrameOfGame();
  ASSERT_EQ(replies.size(), 5u);
  EXPECT_EQ(replies[0].body, "hello");
  for (size_t i = 1; i < replies.size(); i++) EXPECT_NE(replies[i].error, "");
  // ForUrl also encodes the slash, so the text stays one part of the path. The accented letter
  // becomes its two UTF-8 bytes.
  EXPECT_EQ(scripted.requests[0].url, "https://example.com/login/a%2Fb%20%C3%A9");
}
