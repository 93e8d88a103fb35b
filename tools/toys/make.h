// Generates the model that the game loads for a toy: its meshes, convex hull and size.
#ifndef TOYS_MAKE_H
#define TOYS_MAKE_H

#include "book.h"
#include "engine/assets/model.h"

namespace toys {

engine::Model MakeModel(const Book&, const std::string& name);  // throws a Complaint

}  // namespace toys
#endif
