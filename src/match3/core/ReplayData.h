#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "match3/core/Grid.h"

namespace match3 {

// Writes the fields of a replay text: upper-case hexadecimal digits of fixed width, and a letter where a number is
// wider. Numbers that don't fit throw.
class ReplayDataWriter {
public:
    void WriteHalfByte(int value) { WriteHexInt(value, 1); }
    void WriteByte(int value) { WriteHexInt(value, 2); }
    void WriteWord(int value) { WriteHexInt(value, 4); }
    void WriteLongInt(int value) { WriteHexInt(value, 8); }
    void WriteSmartByte(int value);     // 1 digit, or Z and 2
    void WriteSmartLongInt(int value);  // 4 digits, or a letter and 5 to 8
    void WriteBool(bool value) { _text += value ? 'T' : 'F'; }
    void WriteString(std::string_view value) { _text += value; }
    void WriteCellPos(const GridCell& pos);
    void WriteCellDir(GridDir dir);
    void WriteCellOrient(GridOrient orient);
    void WriteAdjCellPosPair(const GridCell& pos1, const GridCell& pos2);
    template <class List, class Write>
    void WriteSmallCollection(const List& list, Write write) {  // up to 15 items
        WriteHalfByte(static_cast<int>(list.size()));
        for (auto& item : list) write(item);
    }
    std::string GetResult() { return std::move(_text); }

private:
    void WriteHexInt(int value, int charCount);
    std::string _text;
};

// Reads them back. Whatever can't be read throws ReadException.
class ReplayDataReader {
public:
    struct ReadException : std::runtime_error {
        ReadException() : std::runtime_error("reading error") {}
    };
    explicit ReplayDataReader(std::string_view text) : _text(text) {}

    char ReadChar();
    bool TryReadChar(char ch);  // consumes it if it is the next
    std::string_view ReadString(size_t length);
    int ReadHalfByte() { return ReadHexInt(1); }
    int ReadByte() { return ReadHexInt(2); }
    int ReadWord() { return ReadHexInt(4); }
    int ReadLongInt() { return ReadHexInt(8); }
    int ReadSmartByte() { return TryReadChar('Z') ? ReadHexInt(2) : ReadHexInt(1); }
    int ReadSmartLongInt();
    bool ReadBool();
    GridCell ReadCellPos();
    GridDir ReadCellDir();
    GridOrient ReadCellOrient(bool noneOrientAllowed);
    template <class List, class Read>
    void ReadSmallCollection(List& list, Read read) {
        list.clear();
        for (int count = ReadHalfByte(); count > 0; --count) list.push_back(read());
    }

private:
    int ReadHexInt(size_t charCount);
    std::string_view _text;
};

}  // namespace match3
