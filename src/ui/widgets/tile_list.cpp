/*
 * Lays out numbered tiles in rows and columns on the pages of a PagedList. Init settles the grid,
 * counts the pages and hands over FillPage, which creates, places and colours each tile before the
 * caller's `fill` completes it. Placing, jumping and measuring all derive from the same columns,
 * rows, row length and top space, so these must be final before the first page is filled.
 */
#include "ui/widgets/tile_list.h"

#include "data/global.h"
#include "engine/time.h"

namespace {

constexpr float margin = 62, across = 41, down = 38;  // pixels at the sides, between columns, and between rows
constexpr float aboveFirst = 30, belowLast = 82;      // pixels above the first row, and below the last
constexpr float overhang = 22;                        // pixels by which the buttons of a row reach into the next row
constexpr float widest = 1.35f;                       // largest width of a tile, divided by its height
constexpr const char* cards[] = {"#C7E9E4", "#FDE0B8", "#DCD3F7", "#FBCBD1", "#BFE3F7", "#D4EDC7"};

}  // namespace

// ---- One tile

void Tile::SetState(State state) {
  auto show = [this](const char* part, bool isShown) { object.Child(part).Show(isShown); };
  bool isClosed = state == State::Closed || state == State::ForAd;
  show("Side", state != State::Next);
  show("NextSide", state == State::Next);
  object.SetOrder(state == State::Next ? 1 : 0);  // drawn in front of the tile below, which its button overlaps
  show("Play", state == State::Next);
  show("Done", state == State::Done);
  show("Lock", isClosed);
  show("Video", state == State::ForAd);
  picture_->SetVeil(isClosed ? closedVeil : "#FFFFFF00");
  object.Child("NumberText").Get<Text>()->SetColor(isClosed ? "#6585B1" : "#926E53");
}

bool Tile::SetPicture(const std::string& path) {
  if (!picture_->SetSpriteIfThere(path)) return false;
  // Replaces the card colour that FillPage has set, so that it doesn't tint the picture.
  picture_.SetColor({});
  return true;
}

void Tile::SetPicture(const draw::Picture& picture) {
  picture_->SetPicture(picture);
  picture_.SetColor({});
}

void Tile::SetColor(Color color) { picture_.SetColor(color); }

bool Tile::SetItem(const std::string& path, bool isCollected) {
  Ref<Image> item = object.Child("Item").Get<Image>();
  if (!item->SetSpriteIfThere(path)) return false;
  item.Show();
  if (!isCollected) item->SetVeil("#5B4A8AE6");
  return true;
}

// Treats the picture as a square with the item's smaller side. `point` counts downwards but
// positions count upwards, hence the opposite signs: with a size of 100, {0.25, 0.75} moves the
// item by 25 to the right and 25 up. Each call starts from the current position, so calls add up.
void Tile::CentreItem(Vec point) {
  Ref<ScreenRect> item = object.Child("Item").Add<ScreenRect>();
  float size = std::min(item->Size().x, item->Size().y) * item.Scale().x;
  item.SetLocalPosition(item.LocalPosition() + Vec(0.5f - point.x, point.y - 0.5f) * size);
}

void Tile::SetName(std::string_view name) { object.Child("NameText").Get<Text>()->SetText(name); }

void Tile::SetTitle(std::string_view title, Color color) {
  Ref<Text> text = object.Child(color == Color() ? "Title" : "DarkTitle").Get<Text>();
  text->SetText(title);
  text->SetColor(color);
}

// Call this after SetState, which would show "Lock" again on a closed tile.
void Tile::KeepSecret() {
  object.Child("Padlock").Show();
  object.Child("Lock").Hide();
}

// Without a picture, the tile shows a name made from the id: "CleanShoe" is "Clean Shoe", "Pop_1_e1c2a2" is "Pop 1".
void Tile::SetLevel(int number, const std::string& id, int digits) {
  object.Child("Number").Show();
  object.Child("NumberText").Get<Text>()->SetNumber(number, digits);
  if (SetPicture("Main/Sprite/CalmoGameComplete/" + id + ".jpg")) return;
  std::string name;
  // Cuts the id at its second underscore. Without one, `find` returns npos and the whole id is
  // kept; this also holds without any underscore, as npos + 1 wraps to 0.
  for (char letter : id.substr(0, id.find('_', id.find('_') + 1))) {
    if (std::isupper(letter) && !name.empty()) name += ' ';
    name += letter == '_' ? ' ' : letter;
  }
  SetTitle(name);
}

void Tile::ShowGuide() {
  Node guide = object.Child("Guide");
  guide.Show();
  guide.ScaleTo(0.85f, 0.5s, Ease::InOutSine).ThereAndBack(Looping);
}

// The buttons reach beyond the tile's lower edge, so they handle taps themselves.
void Tile::OnTap(Callback<> callback) {
  for (Node part : {object, object.Child("Play"), object.Child("Video")}) part.Add<Button>()->OnClick(callback);
}
COMPONENT(Tile);

// ---- The list

TileList::TileList()
    : isOnePage_(FromScene("isOnePage", false)),
      columns_(FromScene("columns", 2)),
      rows_(FromScene("rows", 4)),
      rowLength_(FromScene("rowLength", 462)),
      top_(aboveFirst) {
  int onTablets = FromScene("columnsOnTablets", columns_);
  if (Global::IS_IPAD) columns_ = onTablets;
}

void TileList::Init(int count, Callback<Ref<Tile>, int> fill) {
  fill_ = std::move(fill);
  count_ = count;
  // FitAll may change the columns and rows, so it has to run before the pages are counted. `fill_`
  // is set even earlier because the pages need it as soon as they are filled.
  if (isOnePage_ || (fewTilesGrow_ && count <= TilesPerPage())) FitAll();
  pages_->Init(CountPages(), {this, &TileList::FillPage});
  MeasureLastPage();
}

void TileList::SetCount(int count) {
  count_ = count;
  pages_->SetCount(CountPages());
  MeasureLastPage();
  pages_->Refresh();
}

// Shortens the last page of a vertical list to the rows it really has. With 2 columns, 4 rows and
// 11 tiles, page 1 holds 3 tiles in 2 rows: 30 + 2 * 462 + 2 * 82 = 1118.
void TileList::MeasureLastPage() {
  if (pages_->IsHorizontal() || isOnePage_) return;
  int last = CountPages() - 1, rows = (count_ - last * TilesPerPage() + columns_ - 1) / columns_;
  pages_->SetLastPageLength(top_ + float(rows) * rowLength_ + (last > 0 ? 2 * belowLast : 0));
}

void TileList::FitAll() {
  constexpr float longest = 720;
  const float height = pages_.Add<ScreenRect>()->Size().y;
  float best = 0;
  // Tries each number of columns and keeps the one with the widest tiles; on a tie, the smaller
  // number wins. For 6 tiles in a window of 700 by 1230, the widths are about 219, 268 and 165 for
  // 1, 2 and 3 columns, so 2 are taken. `most` is a copy because the loop overwrites `columns_`.
  for (int columns = 1, most = columns_; columns <= most; columns++) {
    int rows = std::max((count_ + columns - 1) / columns, 1);
    float rowLength = std::min((height - aboveFirst) / float(rows), longest);
    float width = TileSize(columns, rowLength).x;
    // Makes rows shorter if tiles would be too narrow for their height.
    if (minAspect_ > 0) rowLength = std::min(rowLength, width / minAspect_ + down);
    if (width > best) best = width, columns_ = columns, rows_ = rows, rowLength_ = rowLength;
  }
  // The gap below the last row is added back, so that the tiles themselves are centred.
  top_ = (height - float(rows_) * rowLength_ + down) / 2;
}

int TileList::CountPages() const { return (count_ + TilesPerPage() - 1) / TilesPerPage(); }

void TileList::GoTo(int tile) {
  // With 2 columns and 4 rows, tile 13 is in row 2 of page 1, at 2 * 462 + 22 = 946. The overhang
  // hides the ends of the buttons above; the very first row has none above it.
  int row = tile % TilesPerPage() / columns_;
  const float above = tile < columns_ ? 0 : overhang;
  pages_->JumpTo(tile / TilesPerPage(), pages_->IsHorizontal() ? 0 : float(row) * rowLength_ + above);
}

void TileList::TurnBySwipes() {
  pages_->OnDragBegin({this, &TileList::OnBeginDrag});
  pages_->OnDragEnd({this, &TileList::OnEndDrag});
}

void TileList::OnBeginDrag() {
  dragFrom_ = pages_->PointerPosition();
  dragBegan_ = TimeSinceStart();
  pageBeforeDrag_ = pages_->NearestPage();
}

void TileList::OnEndDrag() {
  const Vec way = pages_->PointerPosition() - dragFrom_;
  const float fraction = pages_->IsHorizontal() ? way.x / Screen().width : way.y / Screen().height;
  const bool isSwipe = std::abs(fraction) > 0.05f && TimeSinceStart() - dragBegan_ < 0.2s;
  // A swipe counts from the page where the drag began, so it turns one page even if the drag has
  // already passed the middle. A vertical swipe matches neither branch and runs on.
  if (!isSwipe) pages_->SnapTo(pages_->NearestPage());
  else if (pages_->IsHorizontal()) pages_->SnapTo(pageBeforeDrag_ + (fraction > 0 ? -1 : 1));
}

// A page that isn't visible yet is filled with one tile per frame, to keep frames short.
Sequence TileList::FillPage(Node page, int number) {
  bool isSeen = pages_->BeginOf(number) < WindowLength();
  int first = number * TilesPerPage(), end = std::min(first + TilesPerPage(), count_);
  for (int i = first; i < end; i++) {
    if (!isSeen) co_await NextFrame;
    // The page may have been destroyed during the wait.
    if (!page) co_return;
    Ref<Tile> tile = page.CreateFrom("Tile").Child("Tile").Add<Tile>();
    Place(tile, i);
    tile->SetColor(cards[i % std::size(cards)]);
    Callback<Ref<Tile>, int> fill = fill_;
    fill(tile, i);
  }
}

void TileList::ShowDots(Node dotRoot) const {
  dotRoot.CreateFrom("PageDots").Child("Dots").Get<PageDots>()->Follow(pages_);
}

float TileList::WindowLength() const {
  Vec window = pages_.Add<ScreenRect>()->Size();
  return pages_->IsHorizontal() ? window.x : window.y;
}

Vec TileList::TileSize(int columns, float rowLength) const {
  // n columns have n - 1 gaps, so one more gap is added before dividing. For a window of 1000 and
  // 2 columns: 917 / 2 - 41 = 417.5.
  float room = pages_.Add<ScreenRect>()->Size().x - 2 * margin + across, height = rowLength - down;
  return {std::min(room / float(columns) - across, widest * height), height};
}

void TileList::Place(Node tile, int number) const {
  Vec size = TileSize(columns_, rowLength_);
  // A shorter last row is centred: with 4 columns and 11 tiles, tile 9 is the second of 3 and gets
  // column 0, the middle.
  int inRow = std::min(count_ - number / columns_ * columns_, columns_);  // the last row may have fewer tiles
  float column = float(number % columns_) - float(inRow - 1) / 2, row = float(number % TilesPerPage() / columns_);
  tile.Add<ScreenRect>()->SetSize({size.x, size.y});
  tile.SetLocalPosition({column * (size.x + across), -top_ - row * rowLength_ - size.y / 2});
}
COMPONENT(TileList);
