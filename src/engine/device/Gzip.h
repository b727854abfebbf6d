#pragma once
#include <zlib.h>

#include <functional>
#include <string>
#include <string_view>

namespace engine {

std::string Gzip(std::string_view bytes);
// Throws std::runtime_error for damaged or truncated input, and for more than `limit` bytes of output.
std::string Gunzip(std::string_view bytes, size_t limit = 256u << 20);

// Unpacks what comes in pieces.
class GzipStream {
public:
    GzipStream();
    ~GzipStream() { inflateEnd(&_stream); }
    GzipStream(const GzipStream&) = delete;
    // Hands on what these bytes hold. False if they are damaged, or `take` wants no more.
    bool Unpack(std::string_view bytes, const std::function<bool(std::string_view)>& take);

private:
    z_stream _stream{};
};

}  // namespace engine
