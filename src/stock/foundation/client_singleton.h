// A singleton with an OnStart hook.
#ifndef STOCK_FOUNDATION_CLIENT_SINGLETON_H
#define STOCK_FOUNDATION_CLIENT_SINGLETON_H

#include "foundation/singleton.h"

namespace QZVClient::Utils {

template <class T> class Singleton : public SingletonClass<T> {
 public:
  virtual ~Singleton() = default;
  virtual void OnStart() {}
};

}  // namespace QZVClient::Utils

#endif
