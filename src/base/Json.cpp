/*
 * Turns JSON text into a tree of values and back, and carries values between such a tree and
 * records. One pass over the text builds the tree by recursive descent; a bad spot throws with its
 * line and column. Writing visits the tree and adds to a single string. For records, a reader or a
 * writer is handed to the record's own list of fields, which calls it with key after key; nested
 * records come back through the same functions.
 */
#include "base/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "base/Text.h"

namespace {

constexpr int MaxDepth = 200;  // deeper texts are hostile, and would exhaust the stack

// The first byte tells the length, the others carry six bits each behind the mark 0x80. U+20AC
// takes three: 0xE0 | 2, 0x80 | 2 and 0x80 | 0x2C, so E2 82 AC.
void AppendUtf8(std::string& to, uint32_t code) {
    if (code < 0x80) {
        to += static_cast<char>(code);
    } else if (code < 0x800) {
        to += static_cast<char>(0xC0 | code >> 6);
        to += static_cast<char>(0x80 | (code & 63));
    } else if (code < 0x10000) {
        to += static_cast<char>(0xE0 | code >> 12);
        to += static_cast<char>(0x80 | (code >> 6 & 63));
        to += static_cast<char>(0x80 | (code & 63));
    } else {
        to += static_cast<char>(0xF0 | code >> 18);
        to += static_cast<char>(0x80 | (code >> 12 & 63));
        to += static_cast<char>(0x80 | (code >> 6 & 63));
        to += static_cast<char>(0x80 | (code & 63));
    }
}

class Parser {
public:
    explicit Parser(std::string_view text) : _text(text) {
        if (_text.starts_with("\xEF\xBB\xBF")) _at = 3;
    }

    Json Document() {
        Json value = Value(0);
        SkipSpace();
        if (_at != _text.size()) Fail("unexpected text after the end");
        return value;
    }

private:
    // Columns count bytes, from 1. In the first line rfind finds nothing, and npos + 1 wraps to 0,
    // so the column is `_at` + 1.
    [[noreturn]] void Fail(const char* what) const {
        std::string_view before = _text.substr(0, _at);
        size_t line = 1 + static_cast<size_t>(std::count(before.begin(), before.end(), '\n'));
        size_t column = _at - (before.rfind('\n') + 1) + 1;
        throw JsonError(fmt::format("line {}, column {}: {}", line, column, what));
    }
    // The end reads as '\0', which begins no value and is no bracket, so callers can compare
    // without a look at the bounds.
    char Peek() const { return _at < _text.size() ? _text[_at] : '\0'; }
    void SkipSpace() {
        while (_at < _text.size() && (Peek() == ' ' || Peek() == '\n' || Peek() == '\t' || Peek() == '\r')) ++_at;
    }
    bool Take(char c) {
        SkipSpace();
        if (Peek() != c) return false;
        ++_at;
        return true;
    }
    void Expect(char c, const char* complaint) {
        if (!Take(c)) Fail(complaint);
    }
    bool TakeWord(std::string_view word) {
        if (!_text.substr(_at).starts_with(word)) return false;
        _at += word.size();
        return true;
    }

    // May begin before white space and ends right behind the value. A word that only starts like a
    // known one, such as "tru", leaves the switch and fails below.
    Json Value(int depth) {
        if (depth > MaxDepth) Fail("nested too deeply");
        SkipSpace();
        switch (Peek()) {
            case '{': return Record(depth);
            case '[': return List(depth);
            case '"': return Text();
            case 't':
                if (TakeWord("true")) return true;
                break;
            case 'f':
                if (TakeWord("false")) return false;
                break;
            case 'n':
                if (TakeWord("null")) return nullptr;
                break;
            default:
                if (Peek() == '-' || (Peek() >= '0' && Peek() <= '9')) return Number();
        }
        Fail("expected a value");
    }

    // Value has seen the brace but not passed it. After a comma a key must follow, so {"a":1,}
    // fails. Keys that come twice are both kept.
    Json Record(int depth) {
        Json::Record record;
        ++_at;
        if (Take('}')) return record;
        do {
            SkipSpace();
            if (Peek() != '"') Fail("expected a key");
            std::string key = Text();
            Expect(':', "expected ':'");
            record.emplace_back(std::move(key), Value(depth + 1));
        } while (Take(','));
        Expect('}', "expected ',' or '}'");
        return record;
    }

    Json List(int depth) {
        Json::List list;
        ++_at;
        if (Take(']')) return list;
        do list.push_back(Value(depth + 1));
        while (Take(','));
        Expect(']', "expected ',' or ']'");
        return list;
    }

    // Takes runs of plain characters in one go. A control character or the end of the text stops
    // the run too, and then fails, being neither quote nor backslash. Without the cast, bytes from
    // 0x80 up could count as negative and be refused.
    std::string Text() {
        std::string value;
        for (++_at;;) {
            size_t plain = _at;
            while (_at < _text.size() && _text[_at] != '"' && _text[_at] != '\\' &&
                   static_cast<unsigned char>(_text[_at]) >= ' ')
                ++_at;
            value.append(_text.substr(plain, _at - plain));
            if (Peek() == '"') return ++_at, value;
            if (Peek() != '\\') Fail("text without its end");
            ++_at;
            Escape(value);
        }
    }

    void Escape(std::string& value) {
        constexpr std::string_view names = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        char name = Peek();
        if (size_t i = names.find(name); name != '\0' && i != names.npos) {
            value += meanings[i];
            ++_at;
            return;
        }
        if (name != 'u') Fail("unknown escape");
        ++_at;
        uint32_t code = Hex();
        if (code >= 0xD800 && code < 0xDC00 && _text.substr(_at).starts_with("\\u")) {
            size_t before = _at;
            _at += 2;
            uint32_t low = Hex();
            if (low >= 0xDC00 && low < 0xE000)
                code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
            else
                _at = before;
        }
        // Half a pair comes from texts that were cut short somewhere: it becomes the replacement character.
        AppendUtf8(value, code >= 0xD800 && code < 0xE000 ? 0xFFFD : code);
    }

    uint32_t Hex() {
        uint32_t code = 0;
        auto digits = _text.substr(_at, 4);
        // The parse stops early at a character that is no digit, as in "12G4", so its end has to
        // be checked as well as its error.
        auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), code, 16);
        if (digits.size() < 4 || error != std::errc() || end != digits.data() + 4) Fail("expected four hex digits");
        _at += 4;
        return code;
    }

    // Gathers whatever may belong to a number and lets ToNumber judge it. 5 becomes an int64_t,
    // 9223372036854775808 is one too large for that and becomes a uint64_t, 1.5 a double. On
    // failure `_at` returns to the start, for the error's column.
    Json Number() {
        size_t begin = _at;
        while (_at < _text.size() && std::string_view("+-.eE0123456789").find(_text[_at]) != std::string_view::npos)
            ++_at;
        std::string_view digits = _text.substr(begin, _at - begin);
        if (digits.find_first_of(".eE") == digits.npos) {
            if (auto number = text::ToNumber<int64_t>(digits)) return *number;
            if (auto number = text::ToNumber<uint64_t>(digits)) return *number;
        }
        if (auto number = text::ToNumber<double>(digits)) return *number;
        _at = begin;
        Fail("not a number, or too large");
    }

    std::string_view _text;
    size_t _at = 0;
};

class Writer {
public:
    explicit Writer(bool indented) : _indented(indented) {}

    void Put(const Json& json, int depth) {
        std::visit([&](const auto& value) { Put(value, depth); }, json.value);
    }
    std::string out;

private:
    void Put(std::nullptr_t, int) { out += "null"; }
    void Put(bool value, int) { out += value ? "true" : "false"; }
    void Put(int64_t value, int) { out += std::to_string(value); }
    void Put(uint64_t value, int) { out += std::to_string(value); }
    void Put(double value, int) {
        if (!std::isfinite(value)) return Put(nullptr, 0);  // JSON has no word for it
        char digits[32];
        // The shortest digits that give the same double back, 24 characters at most. 2.0 comes out
        // as "2" and is parsed as a whole number later, which ReadNumber accepts.
        out.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
    }
    void Put(const std::string& value, int) {
        constexpr std::string_view names = "\"\\bfnrt", meanings = "\"\\\b\f\n\r\t";
        out += '"';
        for (char c : value) {
            if (static_cast<unsigned char>(c) >= ' ' && c != '"' && c != '\\')
                out += c;
            else if (size_t i = meanings.find(c); i != meanings.npos)
                (out += '\\') += names[i];
            else
                out += fmt::format("\\u{:04x}", c);
        }
        out += '"';
    }
    void Put(const Json::List& list, int depth) {
        out += '[';
        for (auto& item : list) {
            // The first item is told by its address, as equal values may come up again further on.
            NextItem(&item == &list.front(), depth);
            Put(item, depth + 1);
        }
        Close(']', list.empty(), depth);
    }
    void Put(const Json::Record& record, int depth) {
        out += '{';
        for (auto& [key, item] : record) {
            NextItem(&key == &record.front().first, depth);
            Put(key, 0);
            out += _indented ? ": " : ":";
            Put(item, depth + 1);
        }
        Close('}', record.empty(), depth);
    }
    // Items stand one step deeper than their brackets: at depth 0 they get two spaces and the
    // closing bracket none. Empty lists and records stay on one line.
    void NextItem(bool first, int depth) {
        if (!first) out += ',';
        if (_indented) out.append("\n").append(static_cast<size_t>(depth + 1) * 2, ' ');
    }
    void Close(char bracket, bool empty, int depth) {
        if (_indented && !empty) out.append("\n").append(static_cast<size_t>(depth) * 2, ' ');
        out += bracket;
    }
    bool _indented;
};

class FieldReader final : public JsonFields {
public:
    explicit FieldReader(const Json& from) : _from(from) {}
    void Add(std::string_view key, void* value, const JsonKind& kind) override {
        const Json* item = _from.Find(key);
        if (!item || item->IsNull()) return;
        try {
            kind.read(*item, value);
        } catch (const JsonError& error) {
            // The path grows from the inside out: ": expected a text" becomes ".kind: expected a
            // text", then perhaps ".goal.kind: expected a text".
            json::Rethrow(error, "." + std::string(key));
        }
    }

private:
    const Json& _from;
};

class FieldWriter final : public JsonFields {
public:
    void Add(std::string_view key, void* value, const JsonKind& kind) override {
        record.emplace_back(key, kind.write(value));
    }
    Json::Record record;
};

}  // namespace

Json Json::Parse(std::string_view text) { return Parser(text).Document(); }

std::string Json::Write(bool indented) const {
    Writer writer(indented);
    writer.Put(*this, 0);
    // A member isn't moved out of a local object by itself; without the move the whole text would
    // be copied.
    return std::move(writer.out);
}

// Searches from the front, so of two equal keys the first counts. The result points into this tree
// and is good only as long as the record stays as it is.
const Json* Json::Find(std::string_view key) const {
    auto* record = std::get_if<Record>(&value);
    if (!record) return nullptr;
    for (auto& [name, item] : *record)
        if (name == key) return &item;
    return nullptr;
}

// The names are the text of the macro's arguments. "default_" gives the key "default", while
// "left_" keeps its underscore, being no keyword of the list.
std::string_view JsonFields::NextKey(std::string_view& names) {
    std::string_view key = text::NextName(names);
    if (!key.ends_with('_')) return key;
    for (std::string_view keyword : {"private_", "default_", "register_", "class_", "new_", "delete_", "operator_"})
        if (key == keyword) key.remove_suffix(1);
    return key;
}

namespace json {

void WrongKind(const char* expected) { throw JsonError(fmt::format(": expected {}", expected)); }

void Rethrow(const JsonError& error, std::string_view at) { throw JsonError(std::string(at) + error.what()); }

// Fields are filled one after the other, so when one throws, those before it have their new values
// already.
void ReadFields(const Json& from, void* record, void (*fields)(void*, JsonFields&)) {
    if (!std::holds_alternative<Json::Record>(from.value)) WrongKind("a record");
    FieldReader reader(from);
    fields(record, reader);
}

Json WriteFields(const void* record, void (*fields)(void*, JsonFields&)) {
    FieldWriter writer;
    // One Fields method serves reading and writing and so takes the record as changeable; the
    // writer only passes the values on to `write`, which takes them as const.
    fields(const_cast<void*>(record), writer);
    return std::move(writer.record);
}

void Read(const Json& from, bool& to) {
    auto* value = std::get_if<bool>(&from.value);
    if (!value) WrongKind("true or false");
    to = *value;
}

void Read(const Json& from, std::string& to) {
    auto* value = std::get_if<std::string>(&from.value);
    if (!value) WrongKind("a text");
    to = *value;
}

// A double will do if it is whole: 3.0 gives 3, 3.5 throws. A uint64_t is refused here, since the
// parser makes one only of what int64_t can't hold.
int64_t ReadInteger(const Json& from, int64_t min, int64_t max) {
    int64_t number = 0;
    if (auto* integer = std::get_if<int64_t>(&from.value)) {
        number = *integer;
    } else {
        auto* value = std::get_if<double>(&from.value);
        constexpr double Exact = 9e15;  // beyond that a double leaves out whole numbers
        if (!value || *value != std::trunc(*value) || std::abs(*value) > Exact) WrongKind("a whole number that fits");
        number = static_cast<int64_t>(*value);
    }
    if (number < min || number > max) WrongKind("a whole number that fits");
    return number;
}

// Numbers up to the int64_t maximum arrive as int64_t and take the second way, where the minimum
// of 0 refuses negative ones.
uint64_t ReadUnsigned(const Json& from) {
    if (auto* value = std::get_if<uint64_t>(&from.value)) return *value;
    return static_cast<uint64_t>(ReadInteger(from, 0, std::numeric_limits<int64_t>::max()));
}

double ReadNumber(const Json& from) {
    if (auto* value = std::get_if<double>(&from.value)) return *value;
    if (auto* value = std::get_if<int64_t>(&from.value)) return static_cast<double>(*value);
    if (auto* value = std::get_if<uint64_t>(&from.value)) return static_cast<double>(*value);
    WrongKind("a number");
}

// Widened directly, 0.1f would be written as 0.10000000149011612. Its shortest digits, "0.1", are
// read as a double instead, which is written as 0.1 again. Infinity and NaN skip this, and the
// writer makes them null.
Json Write(float from) {
    char digits[32];
    char* end = std::to_chars(digits, digits + sizeof digits, from).ptr;
    double number = from;
    if (std::isfinite(from)) std::from_chars(digits, end, number);
    return number;
}

// Keys are always text in JSON, so the number is parsed from it; WriteKey is the way back.
void ReadKey(const std::string& from, int& to) {
    auto number = text::ToNumber<int>(from);
    if (!number) WrongKind("a whole number as key");
    to = *number;
}

std::string WriteKey(int from) { return std::to_string(from); }

}  // namespace json
