// For tests: replaces a service until this object is destroyed.
#ifndef SERVICES_OUTSIDE_TEST_H
#define SERVICES_OUTSIDE_TEST_H

#include "services/outside.h"

template <class Service, class Other> class Instead {
 public:
  template <class... A> explicit Instead(A... values) { Use<Service>(std::make_unique<Other>(std::move(values)...)); }
  Instead(const Instead&) = delete;
  ~Instead() { Use<Service>(); }
  Other* operator->() const { return &static_cast<Other&>(The<Service>()); }
};

#endif
