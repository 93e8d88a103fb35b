// Remembers which component's code is running, so that errors in the log can name it.
#ifndef ENGINE_OBJECTS_AT_WORK_H
#define ENGINE_OBJECTS_AT_WORK_H

#include "engine/objects/object.h"

namespace engine::inside {

std::string PathOf(const Object&);  // names of its parents and its own: "CatBath/Tray/Comb"

class AtWork {
 public:
  AtWork(const Object* node, Make component = nullptr)
      : before_(std::exchange(now_, this)), node_(node), component_(component) {}
  ~AtWork() { now_ = before_; }
  AtWork(const AtWork&) = delete;

  static std::string Who();  // "Tool of CatBath/Tray/Comb"; "" if no node's code is running

 private:
  static inline const AtWork* now_ = nullptr;
  const AtWork* before_;
  const Object* node_;
  Make component_;
};

}  // namespace engine::inside
#endif
