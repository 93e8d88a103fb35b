// Base classes for singletons. The instance is created at the first access, and lives until the game ends.
#ifndef FOUNDATION_SINGLETON_H
#define FOUNDATION_SINGLETON_H

#include "engine/engine.h"

// A manager that is a component of the scene, because it needs a call in each frame or runs coroutines. Main thread
// only.
//   class CameraShake : public Singleton<CameraShake> {...};
//   CameraShake::Instance()->Begin();
// Most managers need neither, and are a namespace with functions.
template <class T> class Singleton : public Component {
 public:
  static Ref<T> Instance() {
    if (!place_) Scene().Create(Name()).template Add<T>();
    return place_.Get<T>();
  }

 protected:
  Singleton() {
    if (!place_) place_ = object;
    else object.Destroy(1ms);  // delayed, because this second instance is still being constructed.
  }

 private:
  static std::string Name() {
    std::string name = __PRETTY_FUNCTION__;  // "... [T = QZVEngineLaunch::QZVAppLaunchControl]"
    name = name.substr(name.rfind(" = ") + 3, name.size() - name.rfind(" = ") - 4);
    for (size_t at; (at = name.find("::")) != name.npos;) name.replace(at, 2, ".");
    return name;
  }

  inline static Node place_;
};

// A plain object. Any thread may call Instance().
template <class T> class SingletonClass {
 public:
  static T& Instance() {
    static T instance;
    return instance;
  }
};

#endif
