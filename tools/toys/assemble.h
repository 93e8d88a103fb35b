// Follows the lines of a toy, and so puts its pieces together.
#ifndef TOYS_ASSEMBLE_H
#define TOYS_ASSEMBLE_H

#include "book.h"

namespace toys {

std::vector<Piece> Assemble(const Book&, const std::string& name);  // throws a Complaint

}  // namespace toys
#endif
