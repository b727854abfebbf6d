#include "engine/device/Gzip.h"

#include <memory>
#include <stdexcept>

namespace engine {

namespace {
constexpr int GzipFormat = 15 + 16;  // the largest window, with gzip's header

// Runs `step` (deflate or inflate) to the end of the stream.
std::string RunGzip(z_stream& stream, std::string_view bytes, int (*step)(z_stream*, int), size_t limit) {
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string output;
    int result = Z_OK;
    while (result == Z_OK && output.size() <= limit) {
        size_t done = output.size();
        output.resize(done + std::max<size_t>(bytes.size() * 2, 4096));
        stream.next_out = reinterpret_cast<Bytef*>(output.data()) + done;
        stream.avail_out = static_cast<uInt>(output.size() - done);
        result = step(&stream, Z_FINISH);
        if (result == Z_BUF_ERROR && stream.avail_out == 0) result = Z_OK;  // wants more room, not more input
        output.erase(output.size() - stream.avail_out);
    }
    if (result != Z_STREAM_END || output.size() > limit) throw std::runtime_error("damaged or oversized gzip data");
    return output;
}
}  // namespace

std::string Gzip(std::string_view bytes) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY);
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    return RunGzip(stream, bytes, deflate, std::string::npos);
}

// A file may have several members, one behind the other.
std::string Gunzip(std::string_view bytes, size_t limit) {
    std::string whole;
    do {
        z_stream stream{};
        inflateInit2(&stream, GzipFormat);
        std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
        whole += RunGzip(stream, bytes, inflate, limit - whole.size());
        bytes = bytes.substr(bytes.size() - stream.avail_in);
    } while (!bytes.empty());
    return whole;
}

GzipStream::GzipStream() { inflateInit2(&_stream, GzipFormat); }

bool GzipStream::Unpack(std::string_view bytes, const std::function<bool(std::string_view)>& take) {
    char piece[16384];
    _stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    _stream.avail_in = static_cast<uInt>(bytes.size());
    do {
        _stream.next_out = reinterpret_cast<Bytef*>(piece);
        _stream.avail_out = sizeof piece;
        const int result = inflate(&_stream, Z_NO_FLUSH);
        if (result == Z_STREAM_END)
            inflateReset(&_stream);  // another member may follow
        else if (result != Z_OK && result != Z_BUF_ERROR)
            return false;
        if (!take({piece, sizeof piece - _stream.avail_out})) return false;
    } while (_stream.avail_in > 0 || _stream.avail_out == 0);
    return true;
}

}  // namespace engine
