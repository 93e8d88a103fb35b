// Starts the social network's SDK from a test scene, and sends events to it.
#ifndef STOCK_SERVICES_INIT_DEMO_H
#define STOCK_SERVICES_INIT_DEMO_H

#include "services/facebook_init.h"

class InitDemo : public Component {
 public:
  InitDemo() { Log("fbInit"); }

 private:
  std::string facebookId_ = FromScene("facebookId", std::string("123456789012345"));
  FacebookInit init_{facebookId_};
};

void LogAppEvent(const std::string& eventName);  // does nothing before the SDK is initialized

#endif
