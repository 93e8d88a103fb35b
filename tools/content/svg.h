// SVG helpers based on libxml2: attributes, references between elements, and transforms.
#ifndef CONTENT_SVG_H
#define CONTENT_SVG_H

#include <libxml/tree.h>

#include <initializer_list>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values.h"

namespace content {

using Document = std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)>;

std::string Get(xmlNode*, const char* attribute);  // "" if the element doesn't have it
bool Has(xmlNode*, const char* attribute);
void Set(xmlNode*, const char* attribute, const std::string& value);
void Unset(xmlNode*, const char* attribute);
void Rename(xmlNode*, const char* name);

bool Is(xmlNode*, std::initializer_list<std::string_view> names);
bool IsDrawn(xmlNode*);  // false for definitions such as gradients, and for the metadata of drawing programs
bool IsGroup(xmlNode*);
std::vector<xmlNode*> Elements(xmlNode* parent);
std::vector<xmlNode*> WithDescendants(xmlNode*);

std::set<std::string> References(xmlNode*);                // ids that the element's own attributes refer to
void PrefixIds(xmlNode* root, const std::string& prefix);  // also updates the references to these ids

std::vector<float> Numbers(std::string_view);  // empty if the text contains anything else
engine::Vec OnCanvas(engine::Vec, xmlNode* drawnIn);

std::string Text(xmlNode*);
std::string OpeningTag(xmlNode*);
std::string ClosingTag(xmlNode*);

}  // namespace content
#endif
