/*
 * Reads and edits libxml2 trees through std::string, so that callers neither cast xmlChar nor free
 * what libxml2 allocates; node pointers still belong to their document. References and PrefixIds
 * share ForEachReference, so both recognise the same kinds of reference. The tag functions build
 * on Text and show an element as libxml2 writes it.
 */
#include "svg.h"

#include <algorithm>
#include <cstring>
#include <ranges>
#include <stdexcept>

#include "engine/assets/svg_text.h"

namespace content {
namespace {

const xmlChar* Xml(const char* text) { return reinterpret_cast<const xmlChar*>(text); }
const char* Plain(const xmlChar* text) { return text ? reinterpret_cast<const char*>(text) : ""; }

// The 1 makes libxml2 replace entities by their text. It returns a new string, freed here once
// copied, or null for an empty attribute, which Plain turns into "".
std::string Value(const xmlAttr* attribute) {
  std::unique_ptr<xmlChar, decltype(xmlFree)> text(xmlNodeListGetString(attribute->doc, attribute->children, 1),
                                                   xmlFree);
  return Plain(text.get());
}

// Calls `call(begin, end)` for each id that the attribute refers to, such as "sky" in "#sky" and "url(#sky)".
template <class Call> void ForEachReference(const xmlAttr* attribute, const std::string& value, Call call) {
  // The name comes without its namespace prefix, so xlink:href counts too. These two hold one
  // whole reference; other attributes may hold several, such as a style with two url(#...) parts.
  if (std::string_view name = Plain(attribute->name); name == "href" || name == "data-cut") {
    if (value.starts_with('#')) call(1, value.size());
    return;
  }
  for (auto at = value.find("url(#"); at != value.npos; at = value.find("url(#", at + 1)) {
    // "url(#sky)" gives 5 and 8. Without a closing bracket, find returns npos and the id runs to
    // the end of the value.
    call(at + 5, std::min(value.find(')', at), value.size()));
  }
}

}  // namespace

std::string Get(xmlNode* node, const char* attribute) {
  const xmlAttr* found = xmlHasProp(node, Xml(attribute));
  return found ? Value(found) : "";
}
bool Has(xmlNode* node, const char* attribute) { return xmlHasProp(node, Xml(attribute)); }
void Set(xmlNode* node, const char* attribute, const std::string& value) {
  xmlSetProp(node, Xml(attribute), Xml(value.c_str()));
}
void Unset(xmlNode* node, const char* attribute) { xmlUnsetProp(node, Xml(attribute)); }
void Rename(xmlNode* node, const char* name) { xmlNodeSetName(node, Xml(name)); }

bool Is(xmlNode* node, std::initializer_list<std::string_view> names) {
  return std::ranges::find(names, Plain(node->name)) != names.end();
}

bool IsDrawn(xmlNode* node) {
  return node->ns && !std::strcmp(Plain(node->ns->href), "http://www.w3.org/2000/svg") &&
         !Is(node, {"defs", "style", "title", "desc", "metadata", "linearGradient", "radialGradient", "pattern",
                    "clipPath", "mask", "filter", "marker", "symbol"});
}

bool IsGroup(xmlNode* node) { return Is(node, {"g", "svg", "a", "switch"}); }

std::vector<xmlNode*> Elements(xmlNode* parent) {
  std::vector<xmlNode*> found;
  for (xmlNode* node = parent->children; node; node = node->next) {
    if (node->type == XML_ELEMENT_NODE) found.push_back(node);
  }
  return found;
}

std::vector<xmlNode*> WithDescendants(xmlNode* node) {
  std::vector<xmlNode*> found = {node};
  for (xmlNode* child : Elements(node)) std::ranges::copy(WithDescendants(child), std::back_inserter(found));
  return found;
}

std::set<std::string> References(xmlNode* node) {
  std::set<std::string> found;
  for (const xmlAttr* a = node->properties; a; a = a->next) {
    std::string value = Value(a);
    ForEachReference(a, value, [&](auto begin, auto end) { found.insert(value.substr(begin, end - begin)); });
  }
  return found;
}

void PrefixIds(xmlNode* root, const std::string& prefix) {
  for (xmlNode* node : WithDescendants(root)) {
    if (Has(node, "id")) Set(node, "id", prefix + Get(node, "id"));
    for (xmlAttr* a = node->properties; a; a = a->next) {
      std::string value = Value(a), changed = value;
      // The offsets belong to the old value, so each insertion moves by what was added before it:
      // with the prefix "a-", the ids in "url(#x) url(#y)" start at 5 and 13, and the prefixes go
      // in at 5 and 15.
      ForEachReference(a, value,
                       [&](auto begin, auto) { changed.insert(begin + changed.size() - value.size(), prefix); });
      // With its namespace given, xlink:href itself is changed; otherwise a plain href would be
      // added beside it.
      if (changed != value) xmlSetNsProp(node, a->ns, a->name, Xml(changed.c_str()));
    }
  }
}

std::vector<float> Numbers(std::string_view text) {
  std::vector<float> numbers;
  try {
    for (engine::inside::SvgWords words(text); words.AreLeft();) numbers.push_back(words.Number());
  } catch (const std::runtime_error&) {
    return {};
  }
  return numbers;
}

engine::Vec OnCanvas(engine::Vec point, xmlNode* drawnIn) {
  // Goes from the element itself outwards, since the innermost transform applies first, and stops
  // at the document node above the root. With translate(5) inside scale(2), x = 1 becomes 6, then
  // 12.
  for (xmlNode* node = drawnIn; node && node->type == XML_ELEMENT_NODE; node = node->parent)
    point = engine::inside::ReadTransform(Get(node, "transform")).Point(point);
  return point;
}

std::string Text(xmlNode* node) {
  std::unique_ptr<xmlBuffer, decltype(&xmlBufferFree)> buffer(xmlBufferCreate(), &xmlBufferFree);
  xmlNodeDump(buffer.get(), node->doc, node, 0, 0);
  return Plain(xmlBufferContent(buffer.get()));
}

std::string OpeningTag(xmlNode* node) {
  constexpr int attributesOnly = 2;
  // Copies the element without its children, so its text ends in "/>", which is then opened. Only
  // the copy is freed.
  std::unique_ptr<xmlNode, decltype(&xmlFreeNode)> alone(xmlDocCopyNode(node, node->doc, attributesOnly), &xmlFreeNode);
  std::string tag = Text(alone.get());
  return tag.replace(tag.rfind("/>"), 2, ">");
}

std::string ClosingTag(xmlNode* node) {
  std::string tag = OpeningTag(node);
  // Takes the name up to the first blank or ">", with any namespace prefix: "<svg:g id=..." gives
  // "</svg:g>".
  return "</" + tag.substr(1, tag.find_first_of(" >") - 1) + ">";
}

}  // namespace content
