// Builds the pieces of a toy from its lines.
#ifndef TOYS_ASSEMBLE_H
#define TOYS_ASSEMBLE_H

#include "book.h"

namespace toys {

std::vector<Piece> Assemble(const Book&, const std::string& name);  // throws a Complaint

}  // namespace toys
#endif
