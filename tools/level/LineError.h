#pragma once
#include <stdexcept>
#include <string>

// What is wrong with a text, and in which of its lines, from 0.
struct LineError : std::runtime_error {
    LineError(size_t line, const std::string& complaint) : std::runtime_error(complaint), line(line) {}
    size_t line;
};

// Reads what begins at this line of a longer text: errors then count from the start of that.
template <class Read>
void AtLine(size_t line, const Read& read) {
    try {
        read();
    } catch (const LineError& error) {
        throw LineError(line + error.line, error.what());
    } catch (const std::exception& error) {
        throw LineError(line, error.what());
    }
}
