// What the tool knows of SVG: its elements, what they refer to, and where their transforms put a point.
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

std::string Get(xmlNode*, const char* attribute);  // "" if it has none
bool Has(xmlNode*, const char* attribute);
void Set(xmlNode*, const char* attribute, const std::string& value);
void Unset(xmlNode*, const char* attribute);
void Rename(xmlNode*, const char* name);

bool Is(xmlNode*, std::initializer_list<std::string_view> names);
bool IsDrawn(xmlNode*);  // no: gradients, notes of drawing programs and the like
bool IsGroup(xmlNode*);
std::vector<xmlNode*> Elements(xmlNode* parent);
std::vector<xmlNode*> WithAllBelow(xmlNode*);

std::set<std::string> References(xmlNode*);                // the ids that its own attributes name
void PrefixIds(xmlNode* root, const std::string& prefix);  // and all that refers to them

std::vector<float> Numbers(std::string_view);  // empty if there is anything else
engine::Vec OnCanvas(engine::Vec, xmlNode* drawnIn);

std::string Text(xmlNode*);
std::string OpeningTag(xmlNode*);
std::string ClosingTag(xmlNode*);

}  // namespace content
#endif
