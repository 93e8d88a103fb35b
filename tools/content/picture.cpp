#include "picture.h"

#include <libxml/parser.h>

#include <algorithm>
#include <mutex>
#include <ranges>
#include <stdexcept>

#include "svg.h"

namespace content {
namespace {

using Path = std::filesystem::path;

// Collects all mistakes in a file, to report them at once.
class Mistakes {
 public:
  explicit Mistakes(const Path& file) : file_(file) {}
  std::string Where(xmlNode* node) const { return file_.string() + ":" + std::to_string(xmlGetLineNo(node)); }
  void Add(const std::string& where, const std::string& text) {
    list_ += (list_.empty() ? "" : "\n") + where + ": " + text;
  }
  void Add(xmlNode* node, const std::string& text) { Add(Where(node), text); }
  bool IsEmpty() const { return list_.empty(); }
  void Throw() const {
    if (!IsEmpty()) throw std::runtime_error(list_);
  }

 private:
  const Path& file_;
  std::string list_;
};

// Every drawn element with an id becomes a node, even a single shape.
bool IsNode(xmlNode* node) { return IsDrawn(node) && Has(node, "id"); }

bool ContainsNodes(xmlNode* node) {
  return IsGroup(node) && std::ranges::any_of(Elements(node), [](xmlNode* child) {
           return IsNode(child) || (IsDrawn(child) && ContainsNodes(child));
         });
}

// Parses a picture and inserts the props that it includes.
class Loader {
 public:
  Loader(const Path& file, const Props& props, const Loader* user = nullptr)
      : file_(file), props_(props), mistakes_(file), user_(user) {}

  std::vector<std::string> used;  // names of the included props

  Document Load() {
    std::unique_ptr<xmlParserCtxt, decltype(&xmlFreeParserCtxt)> parser(xmlNewParserCtxt(), &xmlFreeParserCtxt);
    parser->_private = this;
    parser->sax->serror = [](void* parser, xmlError* error) {
      static_cast<Loader*>(static_cast<xmlParserCtxt*>(parser)->_private)->Hear(*error);
    };
    Document document(xmlCtxtReadFile(parser.get(), file_.c_str(), nullptr, XML_PARSE_NONET), &xmlFreeDoc);
    if (!document && mistakes_.IsEmpty()) mistakes_.Add(file_.string(), "can't be read");
    mistakes_.Throw();
    xmlNode* root = xmlDocGetRootElement(document.get());
    if (!IsDrawn(root) || Numbers(Get(root, "viewBox")) != std::vector<float>{0, 0, canvasWidth, canvasHeight}) {
      mistakes_.Add(root,
                    R"(a picture must begin with <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1125 2436">)");
      mistakes_.Throw();
    }
    for (xmlNode* node : Elements(root)) {
      if (Is(node, {"defs"}) && Has(node, "data-like")) PutProp(node);
    }
    mistakes_.Throw();
    for (xmlNode* node : WithDescendants(root)) {
      if (Has(node, "data-like")) PutProp(node);
    }
    mistakes_.Throw();
    Check(root);
    mistakes_.Throw();
    return document;
  }

 private:
  // Only the first fatal XML error is reported: the others follow from it.
  void Hear(const xmlError& error) {
    if (error.level != XML_ERR_FATAL || !mistakes_.IsEmpty()) return;
    std::string text = error.message;
    mistakes_.Add(file_.string() + ":" + std::to_string(error.line), text.substr(0, text.find('\n')));
  }

  void Check(xmlNode* root) {
    std::set<std::string> ids;
    for (xmlNode* node : WithDescendants(root)) ids.insert(Get(node, "id"));
    for (xmlNode* node : WithDescendants(root)) {
      for (const std::string& id : References(node)) {
        if (!ids.contains(id)) mistakes_.Add(node, "unknown id \"" + id + "\"");
      }
    }
    for (xmlNode* node : Elements(root)) {
      if (IsDrawn(node) && !IsNode(node) && !ContainsNodes(node) && !Has(node, "data-like")) {
        mistakes_.Add(node, "this shape belongs to no node: put it into a named group, <g id=\"...\">");
      }
    }
  }

  void PutProp(xmlNode* place) {
    std::string name = Get(place, "data-like");
    auto prop = props_.find(name);
    if (prop == props_.end()) return mistakes_.Add(place, "unknown picture \"" + name + "\"");
    if (!Elements(place).empty())
      return mistakes_.Add(place, "an element with data-like=\"" + name + "\" can't have children");
    for (const Loader* loader = this; loader; loader = loader->user_) {
      if (loader->file_ == prop->second) return mistakes_.Add(place, name + ".svg can't include itself");
    }

    Loader loader(prop->second, props_, this);
    Document document(nullptr, &xmlFreeDoc);
    try {
      document = loader.Load();
    } catch (const std::runtime_error&) {
      // The errors themselves are reported when that picture is built
      return mistakes_.Add(place, name + ".svg has errors");
    }
    used.push_back(name);
    std::ranges::copy(loader.used, std::back_inserter(used));

    xmlNode* group = xmlDocGetRootElement(document.get());
    if (Is(place, {"defs"})) {
      Unset(place, "data-like");
      for (xmlNode* child : Elements(group)) {
        if (Is(child, {"defs"})) xmlAddChildList(place, xmlDocCopyNodeList(place->doc, child->children));
      }
      return;
    }
    Unset(group, "id");
    PrefixIds(group, name + "/");
    Rename(group, "g");
    xmlAddChild(place, xmlDocCopyNode(group, place->doc, 1));
  }

  const Path& file_;
  const Props& props_;
  Mistakes mistakes_;
  // The loader of the picture that includes this one; needed to detect pictures that include themselves
  const Loader* user_;
};

// Removes display:none, and returns whether it was set. Hidden nodes are drawn like all others, as the game may show
// them.
bool TakeHidden(xmlNode* node) {
  constexpr std::string_view none = "display:none";
  std::string style = Get(node, "style");
  auto at = style.find(none);
  if (at != style.npos) Set(node, "style", style.erase(at, none.size()));
  bool isHidden = at != style.npos || Get(node, "display") == "none";
  Unset(node, "display");
  return isHidden;
}

// SVG code for the part of a drawing that a shape covers. The inner half of the shape's stroke is drawn as an edge, but
// only where the drawing is opaque.
std::string CutOut(const std::string& drawing, const std::string& shape) {
  const std::string whole = R"(<use stroke="none" stroke-width="1" stroke-opacity="1" href=")" + drawing + "\"/>";
  return R"(<filter id="cut:white"><feColorMatrix values="0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  0 0 0 1 0"/></filter>)"
         R"svg(<mask id="cut:drawing"><g filter="url(#cut:white)">)svg" +
         whole + "</g></mask>" + R"(<clipPath id="cut:shape">)" + shape + "</clipPath>" +
         R"svg(<g clip-path="url(#cut:shape)">)svg" + whole + R"svg(<g mask="url(#cut:drawing)">)svg" + shape +
         "</g></g>";
}

// Finds the nodes of a picture, and assigns each its own shapes.
class Cutter {
 public:
  Cutter(xmlNode* root, const Path& file) : root_(root), mistakes_(file) {}

  Picture Cut() {
    SetScale();
    Cut(root_, nobody, false);
    mistakes_.Throw();
    for (xmlNode* node : WithDescendants(root_)) {
      if (Has(node, "id")) byId_.emplace(Get(node, "id"), node);
      if (Is(node, {"style"})) styles_ += Text(node);
    }
    Set(root_, "width", std::to_string(canvasWidth));
    Set(root_, "height", std::to_string(canvasHeight));
    Set(root_, "overflow", "visible");
    for (std::size_t i = 0; i < shapes_.size(); i++) {
      if (!shapes_[i].empty()) picture_.pieces[i].svg = Draw(shapes_[i]);
    }
    return std::move(picture_);
  }

 private:
  static constexpr int nobody = -1;
  using Used = std::map<std::string, xmlNode*>;

  void SetScale() {
    std::string camera = Has(root_, "data-camera") ? Get(root_, "data-camera") : "9";
    std::vector<float> size = Numbers(camera);
    if (camera == "screen") {
      picture_.pixelsPerUnit = 1;
    } else if (size.size() == 1 && size[0] > 0) {
      picture_.pixelsPerUnit = canvasMiddle.y / size[0];
    } else {
      mistakes_.Add(root_, "expected half the height of the view in units, or \"screen\", in data-camera");
    }
  }

  // Assigns the shapes inside `parent` to `owner`, or to the named groups that contain them.
  void Cut(xmlNode* parent, int owner, bool isHidden) {
    for (xmlNode* node : Elements(parent)) {
      if (!IsDrawn(node)) continue;
      bool isNode = IsNode(node), isCut = ContainsNodes(node) && !Has(node, "data-sprite");
      if (!isNode && !isCut) {
        if (!isHidden) AddShape(owner, node);
        continue;
      }
      bool hides = TakeHidden(node) || isHidden;
      int piece = isNode ? AddPiece(node, owner, hides) : owner;
      if (isCut) {
        Cut(node, piece, hides && !isNode);
      } else if (!IsGroup(node) || !Elements(node).empty()) {
        AddShape(piece, node);
      }
    }
  }

  int AddPiece(xmlNode* node, int parent, bool isHidden) {
    std::string id = Get(node, "id");
    Piece piece = {.name = id.substr(id.rfind('/') + 1),  // ids in a prop are prefixed with its name
                   .source = mistakes_.Where(node),
                   .parent = parent,
                   .isNode = !Has(node, "data-sprite"),
                   .isHidden = isHidden,
                   .isCutOut = Has(node->parent, "data-cut")};
    if (piece.isCutOut) AddCut(node);
    if (Has(node, "data-like")) piece.pivot = OnCanvas(canvasMiddle, node);
    if (Has(node, "data-pivot")) {
      std::vector<float> point = Numbers(Get(node, "data-pivot"));
      if (point.size() != 2) mistakes_.Add(node, "expected a point on the canvas, like \"560 1200\", in data-pivot");
      if (point.size() == 2) piece.pivot = OnCanvas({point[0], point[1]}, node);
    }
    if (piece.isNode && parent != nobody) nextShapeGoesTo_[parent] = nobody;
    return Add(std::move(piece));
  }

  void AddCut(xmlNode* piece) {
    xmlNode* shape = IsGroup(piece) ? xmlFirstElementChild(piece) : piece;
    if (!shape || IsGroup(shape)) return mistakes_.Add(piece, "a piece must begin with the shape that cuts it out");
    Set(shape, "fill", "none");
    cuts_[shape] = Get(piece->parent, "data-cut");
  }

  int Add(Piece piece) {
    int index = int(picture_.pieces.size());
    picture_.pieces.push_back(std::move(piece));
    shapes_.emplace_back();
    nextShapeGoesTo_.push_back(index);
    return index;
  }

  void AddShape(int owner, xmlNode* shape) {
    if (owner == nobody) return;
    if (nextShapeGoesTo_[owner] == nobody)
      nextShapeGoesTo_[owner] = Add({.source = mistakes_.Where(shape), .parent = owner});
    shapes_[nextShapeGoesTo_[owner]].push_back(shape);
  }

  // An SVG document with these shapes, the groups that contain them, and the definitions that they use.
  std::string Draw(const std::vector<xmlNode*>& shapes) {
    Used used;
    AddUsed(root_, used);
    std::string body;
    std::vector<xmlNode*> open;
    auto close = [&](std::size_t depth) {
      for (; open.size() > depth; open.pop_back()) body += ClosingTag(open.back());
    };
    for (xmlNode* shape : shapes) {
      std::vector<xmlNode*> groups;
      for (xmlNode* node = shape->parent; node != root_; node = node->parent) groups.insert(groups.begin(), node);
      close(std::size_t(std::ranges::mismatch(open, groups).in1 - open.begin()));
      for (xmlNode* group : groups | std::views::drop(open.size())) {
        body += OpeningTag(group);
        AddUsed(group, used);
        open.push_back(group);
      }
      body += cuts_.contains(shape) ? CutOut(cuts_[shape], Text(shape)) : Text(shape);
      for (xmlNode* node : WithDescendants(shape)) AddUsed(node, used);
    }
    close(0);
    std::string definitions;
    for (const auto& [id, node] : used) definitions += Text(node);
    return OpeningTag(root_) + styles_ + "<defs>" + definitions + "</defs>" + body + ClosingTag(root_);
  }

  void AddUsed(xmlNode* by, Used& used) {
    for (const std::string& id : References(by)) {
      auto found = byId_.find(id);
      if (found == byId_.end() || !used.insert(*found).second) continue;
      for (xmlNode* node : WithDescendants(found->second)) AddUsed(node, used);
    }
  }

  xmlNode* root_;
  Mistakes mistakes_;
  Picture picture_;
  std::vector<std::vector<xmlNode*>> shapes_;  // the shapes of each piece
  // For each piece, the index of the piece that gets the next shape: the piece itself or, after a child was added, a
  // new piece in front of that child.
  std::vector<int> nextShapeGoesTo_;
  std::map<std::string, xmlNode*> byId_;
  std::map<xmlNode*, std::string> cuts_;  // the shapes that cut out a piece, with the id of the drawing they cut
  std::string styles_;
};

}  // namespace

Picture ReadPicture(const Path& file, const Props& props) {
  static std::once_flag isParserReady;
  std::call_once(isParserReady, xmlInitParser);
  Loader loader(file, props);
  Document document = loader.Load();
  Picture picture = Cutter(xmlDocGetRootElement(document.get()), file).Cut();
  picture.props = std::move(loader.used);
  return picture;
}

}  // namespace content
