#pragma once
#include <string>
#include <string_view>

namespace engine {

std::string Gzip(std::string_view bytes);
// Throws std::runtime_error for damaged or truncated input, and for more than `limit` bytes of output.
std::string Gunzip(std::string_view bytes, size_t limit = 256u << 20);

}  // namespace engine
