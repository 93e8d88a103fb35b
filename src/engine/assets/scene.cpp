/*
 * Turns a packed drawing and its JSON settings into a tree of objects. Load reads the drawing
 * first, because the settings look up its nodes by name, and caches the result under the scene's
 * name. CreateScene then copies the cached nodes into new objects each time it is called. Pending
 * components point into the cached JSON, so every object also holds the scene that it came from.
 * LoadSprite and ReadAhead use the same cache, from which ForgetScenes drops what only the cache
 * still holds.
 */
#include "engine/assets/scene.h"

#include <map>
#include <set>

#include "engine/assets/drawing.h"
#include "engine/assets/model.h"
#include "engine/assets/texture.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/store/json.h"
#include "engine/widgets/area.h"

namespace engine::inside {

namespace {

// A node as the scene file describes it.
struct SceneNode : NodeProperties {
  std::string name;
  // Index in SceneFile::nodes. Parents come before their children there, on which CreateScene
  // relies.
  int parent = 0;
  std::vector<int> children;
  std::vector<int> inside, outside;  // indices of the nodes whose shapes mask this one
  // Their settings are pointers into SceneFile::words, which therefore mustn't change once
  // ReadWords has filled this.
  std::vector<PendingComponent> components;
};

struct SceneFile {
  std::string name;
  float pixelsPerUnit = 1;
  std::vector<SceneNode> nodes{1};  // the first one is the root
  std::vector<std::shared_ptr<const Sprite>> sprites;
  Json words;
  bool wasMade = false;  // true once unknown settings have been reported
};
using Scene = std::shared_ptr<SceneFile>;
std::map<std::string, Scene, std::less<>> scenes;

// ---- Drawing

bool ReadDrawing(SceneFile& scene) {
  // A missing drawing isn't an error here, as LoadSprite also tries names that may not be
  // drawings.
  std::vector<std::uint8_t> bytes = ReadBytes(scene.name + ".scene", IfMissing::Fine);
  Drawing drawing;
  if (bytes.empty()) return false;
  if (!Unpack(bytes, drawing)) return LogError(scene.name + ".scene is broken"), false;

  scene.pixelsPerUnit = drawing.pixelsPerUnit;
  std::vector<std::shared_ptr<Texture>> pages;
  for (int i = 0; i < drawing.pages; i++) pages.push_back(TextureOf(scene.name + "." + std::to_string(i) + ".page"));
  for (const DrawnSprite& drawn : drawing.sprites) {
    // A shrunk sprite gets fewer pixels per unit: with 100 in the drawing and a shrink of 2, 50 of
    // its pixels span one unit.
    Sprite sprite{
        drawn.name,   pages[drawn.page], drawn.pixels, drawn.pivot, drawing.pixelsPerUnit / float(drawn.shrink),
        drawn.outline};
    scene.sprites.push_back(std::make_shared<Sprite>(std::move(sprite)));
  }
  for (const DrawnNode& drawn : drawing.nodes) {
    SceneNode node;
    node.name = drawn.name;
    // The file doesn't count the root, so its indices move up by one: -1 becomes 0, the root, and
    // 0 becomes 1.
    node.parent = drawn.parent + 1;
    node.position = drawn.position;
    node.isActive = !drawn.isHidden;
    if (drawn.sprite >= 0) node.sprite = scene.sprites[drawn.sprite];
    // The size is the index that the node gets on the next line. The parent must already be in the
    // list.
    scene.nodes[node.parent].children.push_back(int(scene.nodes.size()));
    scene.nodes.push_back(std::move(node));
  }
  return true;
}

// ---- Settings

// Finds nodes by path: "Tray/Shaver" at any depth, or "Marks/*" for all children of Marks.
void Find(const SceneFile& scene, int above, std::string_view path, std::vector<int>& found) {
  size_t slash = path.find('/');
  std::string_view name = path.substr(0, slash);
  for (int child : scene.nodes[above].children) {
    // Comparing sizes tells whether this child has led to a match, since `found` may already hold
    // nodes from earlier names.
    size_t before = found.size();
    if (name == "*" || scene.nodes[child].name == name) {
      if (slash == path.npos) found.push_back(child);
      else Find(scene, child, path.substr(slash + 1), found);
    }
    if (name == "*") continue;
    // Goes deeper with the whole path, even if the child's name did fit but the rest didn't. So
    // "Tray/Shaver" passes over a Tray without a Shaver and goes on to a later Tray.
    if (found.size() == before) Find(scene, child, path, found);
    if (found.size() > before) return;  // finds only the first node with this name
  }
}

std::vector<int> FindAll(const SceneFile& scene, std::string_view names, const Json& where) {
  std::vector<int> found;
  while (!names.empty()) {
    // Without a further comma this is the length of the rest, so the last name takes all of it and
    // the loop ends.
    size_t comma = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, comma);
    names.remove_prefix(std::min(comma + 1, names.size()));
    while (name.starts_with(' ')) name.remove_prefix(1);
    size_t before = found.size();
    Find(scene, 0, name, found);
    if (found.size() == before)
      LogError(where.Where() + ": \"" + std::string(name) + "\" is neither a node of the picture nor a component");
  }
  return found;
}

// Adds a component, but only one of each type: both would run, and the level's code would only find the first.
void Announce(SceneNode& node, const std::string& kind, PendingComponent component) {
  // The function that makes a component identifies its type. The earlier component stays, and the
  // later one is only reported.
  auto earlier = std::ranges::find(node.components, component.make, &PendingComponent::make);
  if (earlier == node.components.end()) return node.components.push_back(component);
  LogError(component.settings->Where() + ": " + node.name + " already has a " + kind + " from " +
           earlier->settings->Where());
}

// Marks a value with all its members as read, so that no further errors are logged about it.
void Skip(const Json& value) {
  value.MarkRead();
  for (const Json::Member& member : value.AllMembers()) Skip(member.value);
}

void ReadWord(SceneFile& scene, int index, const std::string& word, const Json& value) {
  SceneNode& node = scene.nodes[index];
  // Component types are tried first, so one with the same name as a setting below would hide that
  // setting.
  if (Make make = ComponentType(word)) return Announce(node, word, {make, &value});
  // The argument fixes the type to read, and is also the result if Read assigns nothing.
  auto said = [&]<class T>(T otherwise) {
    Read(value, otherwise);
    return otherwise;
  };
  // The file says the opposite of isActive, hence the two negations: "hidden": true gives false.
  // Further down, a scale may be a list or one number for all axes, so 2 becomes (2, 2, 2), and
  // the shapes for masks are searched from the root, not below this node.
  if (word == "hidden") node.isActive = !said(!node.isActive);
  else if (word == "layer") node.hasLayer = true, Read(value, node.layer);
  else if (word == "order") node.hasOrder = true, Read(value, node.order);
  else if (word == "position") Read(value, node.position);
  else if (word == "angles") Read(value, node.angles);
  else if (word == "scale" && value.IsList()) Read(value, node.scale);
  else if (word == "scale") node.scale = Vec(1, 1, 1) * said(1.f);
  else if (word == "color") Read(value, node.color);
  else if (word == "tag") Read(value, node.tag);
  else if (word == "size") node.area = Rect::Around({}, said(Vec()));
  else if (word == "anchor") SetAnchor(node, said(std::string()));
  else if (word == "inside") node.inside = FindAll(scene, said(std::string()), value);
  else if (word == "outside") node.outside = FindAll(scene, said(std::string()), value);
  else if (word == "objectLayer") node.objectLayer = NumberOfObjectLayer(said(std::string()));
  else LogError(value.Where() + ": unknown component or setting \"" + word + "\""), Skip(value);
}

Json ReadJson(const std::string& name, IfMissing ifMissing) {
  std::string text = ReadText(name + ".json", ifMissing), message;
  // Missing and empty files both end here without a message about their syntax.
  if (text.empty()) return {};
  auto words = Json::Parse(text, name + ".json", message, Json::Comments::Allowed);
  if (!words) LogError(message);
  return std::move(words).value_or(Json());
}

// Merges objects at any depth. If both have a setting, that of `more` is used.
void Merge(Json& words, const Json& more) {
  // Unless both are objects, the new value replaces the old one as a whole, lists included.
  // Merging {"a": {"y": 3}} into {"a": {"x": 1, "y": 2}} gives {"a": {"x": 1, "y": 3}}.
  if (!words.IsObject() || !more.IsObject()) return void(words = more);
  for (const Json::Member& member : more.AllMembers()) Merge(words[member.name], member.value);
}

// Reads the settings of a file. If they contain "like": "pet_motions", missing settings come from that other file.
// `before` lists the files whose "like" has led to this one, to detect cycles.
Json WordsOf(const std::string& file, IfMissing ifMissing, std::vector<std::string> before = {}) {
  Json own = ReadJson(file, ifMissing);
  const Json* like = own.Find("like");
  if (!like) return own;
  std::string name;
  Read(*like, name);
  // Added before the check, so that a file that names itself is caught too. If a is like b and b
  // is like a, the list is {a, b} when b asks for a, and b's own settings are used alone.
  before.push_back(file);
  if (std::ranges::count(before, name))
    return LogError(like->Where() + ": \"like\": " + name + " refers to itself"), own;
  Json words = WordsOf(name, IfMissing::Error, before);
  // The own settings go on top of the borrowed ones, so they win.
  Merge(words, own);
  return words;
}

void ReadWords(SceneFile& scene) {
  // Has to be complete before the loop, which stores pointers to its values.
  scene.words = WordsOf(scene.name, IfMissing::Fine);
  for (const Json::Member& entry : scene.words.AllMembers()) {
    entry.value.MarkRead();
    // WordsOf has already followed it, but it remains among the merged settings.
    if (entry.name == "like") continue;
    std::vector<int> nodes;
    Find(scene, 0, entry.name, nodes);  // a node's name takes precedence over a component's
    // Settings of a component belong to the scene's root.
    if (Make make = ComponentType(entry.name); make && nodes.empty()) {
      // The first component added here is the one that receives the overrides passed to
      // CreateScene.
      scene.nodes[0].components.push_back({make, &entry.value});
      continue;
    }
    // Searches again because the entry may list several names, such as "Cup, Spoon", which Find
    // alone doesn't split, and because FindAll logs the names it can't find.
    nodes = FindAll(scene, entry.name, entry.value);
    // That error is enough; without this, the members would be reported as unknown settings as
    // well.
    if (nodes.empty()) Skip(entry.value);
    for (const Json::Member& word : entry.value.AllMembers()) {
      word.value.MarkRead();
      for (int index : nodes) ReadWord(scene, index, word.name, word.value);
    }
  }
}

Scene Load(std::string_view path) {
  std::string_view name = NameIn(path);
  auto found = scenes.find(name);
  if (found != scenes.end()) return found->second;
  auto scene = std::make_shared<SceneFile>();
  scene->name = name;
  scene->nodes[0].name = name;
  // Failures aren't cached, so a later call tries to read the drawing again.
  if (!ReadDrawing(*scene)) return nullptr;
  ReadWords(*scene);
  // Cached only now, when drawing and settings are complete.
  return scenes[scene->name] = scene;
}

// Reads only the image's size now. The image is decoded when it is first drawn, once for all nodes that show it.
std::shared_ptr<const Sprite> SpriteOf(const std::string& file) {
  const Vec size = draw::SizeInFile(ReadBytes(file));
  return std::make_shared<Sprite>(
      Sprite{.texture = TextureOf(file), .pixels = Rect(0, 0, size.x, size.y), .pivot = size / 2});
}

}  // namespace

// ---- Nodes

Object* CreateScene(std::string_view path, Object& parent, const Json* before) {
  Scene scene = Load(path);
  if (!scene) return LogError("Unknown scene \"" + std::string(path) + "\": its .svg file is missing"), nullptr;
  std::vector<Object*> made;
  made.reserve(scene->nodes.size());
  for (const SceneNode& node : scene->nodes) {
    // Only the root goes below the given parent. The others find theirs in `made`, as parents come
    // first.
    Object* object = NewObject(node.name, made.empty() ? &parent : made[node.parent]);
    // Copies just the properties that the file describes; the rest of the object stays as
    // NewObject made it.
    static_cast<NodeProperties&>(*object) = node;
    // The parent's layer is already settled, so one set high up passes down through several
    // levels.
    if (!node.objectLayer) object->objectLayer = object->parent->objectLayer;
    object->isShown = object->isShown && object->isActive;
    object->pendingComponents = node.components;
    // Keeps the scene in memory, and with it the JSON that the pending components point to.
    object->source = scene;
    if (made.empty()) StandOnScreen(*object, scene->pixelsPerUnit);
    made.push_back(object);
  }
  // Needs a second pass, as a node may be masked by a shape that comes later in the list.
  for (size_t i = 0; i < made.size(); i++) {
    for (int shape : scene->nodes[i].inside) made[i]->masks.push_back({made[shape], made[shape]->generation, false});
    for (int shape : scene->nodes[i].outside) made[i]->masks.push_back({made[shape], made[shape]->generation, true});
  }
  if (scene->pixelsPerUnit == 1) FitToScreen(*made[0]);
  // Stores the pointer only, and has to happen before the components are made.
  if (before && !made[0]->pendingComponents.empty()) made[0]->pendingComponents[0].overrides = before;
  MakeAnnounced(*made[0]);

  // Components read their settings while they are made, so what is unread can only be judged
  // afterwards. Further copies of the scene don't repeat the messages.
  if (!std::exchange(scene->wasMade, true))
    for (const Json::Member* word : scene->words.Unread())
      LogError(word->value.Where() + ": unknown setting \"" + word->name + "\"");
  return made[0]->isGone ? nullptr : made[0];
}

std::shared_ptr<const Sprite> LoadSprite(std::string_view path, IfMissing ifMissing) {
  // "Main/A/Up.png" gives the name "Up" and the folder "A". Without a slash, the folder is empty
  // and find skips it.
  std::string_view name = NameIn(path), above = path.substr(0, path.rfind('/') == path.npos ? 0 : path.rfind('/'));
  std::string_view folder = NameIn(above);
  // A sprite fits by its name, or by being the only one in a drawing that has the picture's name.
  auto find = [&](std::string_view drawing) -> std::shared_ptr<const Sprite> {
    if (Scene scene = drawing.empty() ? nullptr : Load(drawing))
      for (const auto& sprite : scene->sprites)
        if (sprite->name == name || (drawing == name && scene->sprites.size() == 1)) return sprite;
    return nullptr;
  };
  if (auto sprite = find(folder)) return sprite;
  std::string file = std::string(folder) + "/" + std::string(name);
  if (IsInPackage(file + ".jpg")) return SpriteOf(file + ".jpg");
  if (IsInPackage(file + ".png")) return SpriteOf(file + ".png");
  // The attempts above use only the innermost folder. Here "Main/Sprite/A/B/C.png" also finds
  // "A/B/C.png".
  if (constexpr std::string_view top = "Main/Sprite/"; path.starts_with(top) && path.ends_with(".png"))
    if (std::string_view deep = path.substr(top.size()); IsInPackage(deep))  // the file is in a subfolder
      return SpriteOf(std::string(deep));
  if (auto sprite = find(name)) return sprite;
  if (ifMissing == IfMissing::Error) LogError("Unknown picture \"" + std::string(path) + "\"");
  return nullptr;
}

std::shared_ptr<const void> ReadAhead(std::string_view path) {
  Scene scene = Load(path);
  // Many sprites can share a page; the set requests it once.
  std::set<std::shared_ptr<Texture>> pages;
  if (scene)
    for (const auto& sprite : scene->sprites) pages.insert(sprite->texture);
  for (const auto& page : pages) ReadAhead(page);
  // As another holder of the scene, this handle raises its use count above 1, so ForgetScenes
  // leaves it alone. It is null if there is no such drawing.
  return scene;
}

void ForgetScenes() {
  std::erase_if(scenes, [](const auto& entry) { return entry.second.use_count() == 1; });
  ForgetModels();
}

}  // namespace engine::inside
