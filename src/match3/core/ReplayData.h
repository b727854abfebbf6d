/*
 * Defines the text format of replays as a pair of classes, one appending fields to a string and
 * one consuming them from a view. The text has no types or separators, so the reader must make the
 * matching calls in the same order. Markers from W to Z can't be confused with hexadecimal digits,
 * which lets the reader tell the wider numbers apart.
 */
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
    // Written as it is, without a length, so whoever reads it must know how many characters to
    // take.
    void WriteString(std::string_view value) { _text += value; }
    void WriteCellPos(const GridCell& pos);
    void WriteCellDir(GridDir dir);
    void WriteCellOrient(GridOrient orient);
    void WriteAdjCellPosPair(const GridCell& pos1, const GridCell& pos2);
    void WriteCellEdge(const GridEdge& edge);
    template <class List, class Write>
    void WriteSmallCollection(const List& list, Write write) {  // up to 15 items
        WriteCollection(list, 1, write);
    }
    template <class List, class Write>
    void WriteMediumCollection(const List& list, Write write) {  // up to 255
        WriteCollection(list, 2, write);
    }
    template <class List, class Write>
    void WriteLargeCollection(const List& list, Write write) {  // up to 65535
        WriteCollection(list, 4, write);
    }
    // Moves the text out, so call it once, after the last field.
    std::string GetResult() { return std::move(_text); }

private:
    template <class List, class Write>
    void WriteCollection(const List& list, int countDigits, Write& write) {
        // Shifting by the count's bits leaves 0 only if the size fits: with one digit, 15 >> 4 is
        // 0 and 16 >> 4 is 1. The check comes before any output.
        if (list.size() >> 4 * countDigits != 0) throw std::length_error("collection size is too big");
        WriteHexInt(static_cast<int>(list.size()), countDigits);
        for (auto& item : list) write(item);
    }
    void WriteHexInt(int value, int charCount);
    std::string _text;
};

// Reads them back. Whatever can't be read throws ReadException.
class ReplayDataReader {
public:
    // A type of its own, so that DecodeReplay can catch reading errors apart from other failures.
    struct ReadException : std::runtime_error {
        ReadException() : std::runtime_error("reading error") {}
    };
    // Keeps a view, not a copy: the text must live as long as the reader and the views from
    // ReadString.
    explicit ReplayDataReader(std::string_view text) : _text(text) {}

    char ReadChar();
    bool TryReadChar(char ch);  // consumes it if it is the next
    std::string_view ReadString(size_t length);
    int ReadHalfByte() { return ReadHexInt(1); }
    int ReadByte() { return ReadHexInt(2); }
    int ReadWord() { return ReadHexInt(4); }
    // The result is negative if the first digit is 8 or higher.
    int ReadLongInt() { return ReadHexInt(8); }
    // Z is followed by two digits: C gives 12 and ZC8 gives 200.
    int ReadSmartByte() { return TryReadChar('Z') ? ReadHexInt(2) : ReadHexInt(1); }
    int ReadSmartLongInt();
    bool ReadBool();
    GridCell ReadCellPos();
    GridDir ReadCellDir(bool zeroDirAllowed);
    GridOrient ReadCellOrient(bool noneOrientAllowed);
    GridEdge ReadCellEdge();
    template <class List, class Read>
    void ReadSmallCollection(List& list, Read read) {
        ReadCollection(list, ReadHalfByte(), read);
    }
    template <class List, class Read>
    void ReadMediumCollection(List& list, Read read) {
        ReadCollection(list, ReadByte(), read);
    }
    template <class List, class Read>
    void ReadLargeCollection(List& list, Read read) {
        ReadCollection(list, ReadWord(), read);
    }

private:
    template <class List, class Read>
    static void ReadCollection(List& list, int count, Read& read) {
        // Old items go first, even when the count is 0. If an item can't be read, the exception
        // leaves the list with those read before it.
        list.clear();
        for (; count > 0; --count) list.push_back(read());
    }
    int ReadHexInt(size_t charCount);
    std::string_view _text;
};

}  // namespace match3
