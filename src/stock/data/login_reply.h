// Further records that the reply to a login may contain.
#ifndef STOCK_DATA_LOGIN_REPLY_H
#define STOCK_DATA_LOGIN_REPLY_H

#include "data/remote_config.h"

namespace QZVClient {

struct QZVSingleSwitcher {
  bool enable = false;
  RECORD(enable)
};
struct QZVAppInfoConfig {
  std::string onlineVersion, appId;
  RECORD(onlineVersion, appId)
};
struct StoreGoods {
  int default_price = 1200;
  RECORD(default_price)
};
struct QZVStoreConfig {
  int video_exchange_hearts_price = 400;
  std::vector<StoreGoods> goods_config;
  RECORD(video_exchange_hearts_price, goods_config)
};

}  // namespace QZVClient

#endif
