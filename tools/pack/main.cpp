/*
 * Hands its three arguments to PackContent and prints the titles that come back; it exits with 2
 * for a wrong number of arguments and with 1 for an exception.
 */
#include <fmt/core.h>

#include <exception>

#include "pack/Pack.h"

int main(int count, char** arguments) try {
    if (count != 4) {
        fmt::print("pack CONTENT SHIPPED MADE   makes the files that the game ships; MADE keeps what speeds it up\n");
        return 2;
    }
    for (auto& title : PackContent(arguments[1], arguments[2], arguments[3])) fmt::print("packed {}\n", title);
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "error: {}\n", error.what());
    return 1;
}
