/*
 * Turns UTF-8 text into ASCII.
 */
#include "stock/foundation/digests.h"

std::string QZCommon::MD5Extensions::GetASCIIBytes(std::string_view text) {
  std::string bytes;
  for (unsigned char byte : text) {
    if (byte < 0x80) bytes += char(byte);
    else if (byte >= 0xC0) bytes += byte >= 0xF0 ? "??" : "?";
  }
  return bytes;
}
