#include "services/outside.h"

#include "engine/store/files.h"

Answer<bool> Gallery::Save(std::string album, std::string name, std::string picture) {
  return AnswerNextFrame(DataFolder().Write(album + "/" + name, picture));
}
