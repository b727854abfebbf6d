#include "base/File.h"

#include <fstream>

std::string ReadFile(const std::filesystem::path& file) {
    std::string content(std::filesystem::file_size(file), '\0');
    std::ifstream stream(file, std::ios::binary);
    if (!stream.read(content.data(), static_cast<std::streamsize>(content.size())))
        throw std::filesystem::filesystem_error("can't read file", file, std::make_error_code(std::errc::io_error));
    return content;
}
