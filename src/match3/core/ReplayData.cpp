/*
 * Implements the number formats and grid fields of the replay text. Each reading method takes from
 * the front of the text what its writing counterpart appended, so both must agree on widths and
 * letters. Numbers pass through the two WriteHexInt and ReadHexInt functions, which check range
 * and digits.
 */
#include "match3/core/ReplayData.h"

#include <fmt/core.h>

#include <charconv>

namespace match3 {

void ReplayDataWriter::WriteHexInt(int value, int charCount) {
    // Two digits allow 0 to 255, since 1 << 8 is 256. Eight digits skip the test, because any int
    // fits as unsigned and 1 << 32 would overflow.
    if (charCount < 8 && (value < 0 || value >= 1 << 4 * charCount)) throw std::out_of_range("value");
    _text += fmt::format("{:0{}X}", static_cast<unsigned>(value), charCount);
}

void ReplayDataWriter::WriteSmartByte(int value) {
    if (value >= 0 && value < 16) return WriteHexInt(value, 1);
    WriteHexInt(value, 2);
    // The marker goes in after the digits, so a value that doesn't fit throws before the text
    // changes. 200 becomes C8, then ZC8.
    _text.insert(_text.size() - 2, 1, 'Z');
}

void ReplayDataWriter::WriteSmartLongInt(int value) {
    int digits = 4;
    while (digits < 8 && (value < 0 || value >= 1 << 4 * digits)) ++digits;
    // 70000 needs five digits and becomes W11170. A negative value runs up to eight, so -1 becomes
    // ZFFFFFFFF.
    if (digits > 4) _text += "WXYZ"[digits - 5];
    WriteHexInt(value, digits);
}

void ReplayDataWriter::WriteCellPos(const GridCell& pos) {
    WriteSmartByte(pos.row);
    WriteSmartByte(pos.col);
}

// The letter's place in the string is the direction's id; a direction that isn't a main one is
// written as 0.
void ReplayDataWriter::WriteCellDir(GridDir dir) { _text += "0RDLU"[dir.IsMain() ? dir.id() : 0]; }
void ReplayDataWriter::WriteCellOrient(GridOrient orient) { _text += "NHV"[orient.id()]; }

void ReplayDataWriter::WriteAdjCellPosPair(const GridCell& pos1, const GridCell& pos2) {
    if (!pos1.IsAdjTo(pos2)) throw std::runtime_error("positions must be adjacent");
    WriteCellPos(pos1);
    WriteCellDir(GridDir::FromTo(pos1, pos2));
}

void ReplayDataWriter::WriteCellEdge(const GridEdge& edge) {
    WriteCellPos({edge.row, edge.col});
    WriteCellDir(edge.isVertical ? GridDir::DOWN : GridDir::RIGHT);
}

char ReplayDataReader::ReadChar() { return ReadString(1)[0]; }

bool ReplayDataReader::TryReadChar(char ch) {
    // The end of the text is an error here, not a mismatch.
    if (_text.empty()) throw ReadException();
    if (_text[0] != ch) return false;
    _text.remove_prefix(1);
    return true;
}

std::string_view ReplayDataReader::ReadString(size_t length) {
    if (length > _text.size()) throw ReadException();
    std::string_view read = _text.substr(0, length);
    _text.remove_prefix(length);
    return read;
}

int ReplayDataReader::ReadHexInt(size_t charCount) {
    std::string_view digits = ReadString(charCount);
    unsigned value = 0;
    // Parsed as unsigned so that all eight-digit values fit. from_chars stops at the first
    // character that isn't a digit, so end must be checked too: 1G would otherwise pass as 1.
    auto [end, error] = std::from_chars(digits.data(), digits.data() + charCount, value, 16);
    if (error != std::errc() || end != digits.data() + charCount) throw ReadException();
    return static_cast<int>(value);
}

int ReplayDataReader::ReadSmartLongInt() {
    for (size_t wider = 0; wider < 4; ++wider)
        if (TryReadChar("WXYZ"[wider])) return ReadHexInt(5 + wider);
    return ReadHexInt(4);
}

bool ReplayDataReader::ReadBool() {
    const char ch = ReadChar();
    if (ch != 'T' && ch != 'F') throw ReadException();
    return ch == 'T';
}

GridCell ReplayDataReader::ReadCellPos() {
    const int row = ReadSmartByte();
    return {row, ReadSmartByte()};
}

GridDir ReplayDataReader::ReadCellDir(bool zeroDirAllowed) {
    const char ch = ReadChar();
    // Starting at id 1 makes the letter 0 unreadable where a direction is required.
    for (int id = zeroDirAllowed ? 0 : 1; id <= 4; ++id)
        if ("0RDLU"[id] == ch) return GridDir::FromId(id);
    throw ReadException();
}

GridOrient ReplayDataReader::ReadCellOrient(bool noneOrientAllowed) {
    const char ch = ReadChar();
    for (int id = noneOrientAllowed ? 0 : 1; id <= 2; ++id)
        if ("NHV"[id] == ch) return GridOrient::FromId(id);
    throw ReadException();
}

GridEdge ReplayDataReader::ReadCellEdge() {
    const GridCell pos = ReadCellPos();
    // Only the orientation of the direction is kept. Braced values are evaluated from left to
    // right, so the position is read before the letter.
    return {pos.row, pos.col, ReadCellDir(false).Orient() == GridOrient::VER};
}

}  // namespace match3
