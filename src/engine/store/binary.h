// Reads little-endian numbers one after the other. Reading past the end returns 0, and makes IsRight() false.
#ifndef ENGINE_STORE_BINARY_H
#define ENGINE_STORE_BINARY_H

#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

namespace engine {

class BinaryReader {
 public:
  explicit BinaryReader(std::string_view bytes) : left_(bytes) {}

  template <class T> requires std::is_arithmetic_v<T> T Read() {
    T value{};
    std::string_view bytes = ReadBytes(sizeof(T));
    if (!bytes.empty()) std::memcpy(&value, bytes.data(), sizeof(T));
    return value;
  }

  std::string_view ReadBytes(size_t size) {
    isRight_ &= size <= left_.size();
    std::string_view bytes = isRight_ ? left_.substr(0, size) : "";
    left_.remove_prefix(bytes.size());
    return bytes;
  }

  // Reads the number of items that follow. An impossible number is returned as 0, so that no caller allocates memory
  // for it.
  size_t ReadCount(size_t bytesOfEach) {
    auto count = Read<std::int32_t>();
    isRight_ &= count >= 0 && size_t(count) <= left_.size() / bytesOfEach;
    return isRight_ ? count : 0;
  }

  bool IsRight() const { return isRight_; }
  size_t Left() const { return left_.size(); }

 private:
  std::string_view left_;
  bool isRight_ = true;
};

}  // namespace engine
#endif
