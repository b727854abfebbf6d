#include "base/File.h"

#include <cerrno>
#include <fstream>

std::string ReadFile(const std::filesystem::path& file) {
    std::string content(std::filesystem::file_size(file), '\0');
    std::ifstream stream(file, std::ios::binary);
    if (!stream.read(content.data(), static_cast<std::streamsize>(content.size())))
        throw std::filesystem::filesystem_error("can't read file", file, std::make_error_code(std::errc::io_error));
    return content;
}

void WriteFile(const std::filesystem::path& file, std::string_view bytes) {
    std::ofstream stream(file, std::ios::binary);
    stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    stream.close();  // writes what is left
    if (!stream)
        throw std::filesystem::filesystem_error("can't write file", file,
                                                std::error_code(errno, std::generic_category()));
}
