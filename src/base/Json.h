#pragma once
#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "base/Ordered.h"

// JSON in two steps: text to a tree of values, and the tree to plain records that name their fields once:
//
//     struct Goal {
//         std::string kind;
//         int left = 0;
//         FIELDS(kind, left)
//     };
//     auto goal = FromJson<Goal>(R"({"kind":"red","left":20})");
//     std::string text = ToJson(goal);
//
// Keys are written in that order. A missing key or a null keeps the default, unknown keys are ignored, a value of the
// wrong kind throws JsonError with the path to it. A key that is a C++ keyword gets a trailing underscore in C++ only.

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Json {
public:
    using List = std::vector<Json>;
    using Record = std::vector<std::pair<std::string, Json>>;  // key and value, in the order of the text
    using Value = std::variant<std::nullptr_t, bool, int64_t, uint64_t, double, std::string, List, Record>;

    Json() = default;
    template <class T>
    requires std::is_constructible_v<Value, T> Json(T&& value) : value(std::forward<T>(value)) {}

    static Json Parse(std::string_view text);  // throws JsonError with line and column
    std::string Write(bool indented = false) const;

    bool IsNull() const { return std::holds_alternative<std::nullptr_t>(value); }
    const Json* Find(std::string_view key) const;  // null if there is no such key, or this is no record

    Value value;
};

// How one kind of field is read and written.
struct JsonKind {
    void (*read)(const Json&, void*);
    Json (*write)(const void*);
};

// One pass over a record's fields.
class JsonFields {
public:
    virtual void Add(std::string_view key, void* value, const JsonKind& kind) = 0;
    template <class... T>
    void All(std::string_view names, T&... values);

protected:
    ~JsonFields() = default;
    static std::string_view NextKey(std::string_view& names);
};

// A template, so that only sources which read or write a record compile the code for it.
#define FIELDS(...)                          \
    template <class List>                    \
    void Fields(List& list) {                \
        list.All(#__VA_ARGS__, __VA_ARGS__); \
    }
// For a record that adds fields to those of its base.
#define FIELDS_AFTER(Base, ...)              \
    template <class List>                    \
    void Fields(List& list) {                \
        Base::Fields(list);                  \
        list.All(#__VA_ARGS__, __VA_ARGS__); \
    }

template <class T>
concept JsonRecord = requires(T& record, JsonFields& list) {
    record.Fields(list);
};

namespace json {

[[noreturn]] void WrongKind(const char* expected);
// With the place `at` put in front of the error's path.
[[noreturn]] void Rethrow(const JsonError& error, std::string_view at);
void ReadFields(const Json& from, void* record, void (*fields)(void*, JsonFields&));
Json WriteFields(const void* record, void (*fields)(void*, JsonFields&));
int64_t ReadInteger(const Json& from, int64_t min, int64_t max);
uint64_t ReadUnsigned(const Json& from);
double ReadNumber(const Json& from);

inline void Read(const Json& from, Json& to) { to = from; }
void Read(const Json& from, bool& to);
void Read(const Json& from, std::string& to);
inline void Read(const Json& from, uint64_t& to) { to = ReadUnsigned(from); }
template <class T>
requires std::is_integral_v<T>
void Read(const Json& from, T& to) {
    to = static_cast<T>(ReadInteger(from, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}
template <class T>
requires std::is_floating_point_v<T>
void Read(const Json& from, T& to) { to = static_cast<T>(ReadNumber(from)); }
template <class T>
requires std::is_enum_v<T>
void Read(const Json& from, T& to) {
    std::underlying_type_t<T> number{};
    Read(from, number);
    to = static_cast<T>(number);
}
template <JsonRecord T>
void Read(const Json& from, T& to) {
    ReadFields(from, &to, [](void* record, JsonFields& list) { static_cast<T*>(record)->Fields(list); });
}
template <class T>
void Read(const Json& from, std::optional<T>& to);
template <class T>
void Read(const Json& from, std::vector<T>& to);
template <class K, class V>
void Read(const Json& from, OrderedMap<K, V>& to);
template <class K, class V>
void Read(const Json& from, std::map<K, V>& to);

inline Json Write(const Json& from) { return from; }
inline Json Write(const std::string& from) { return from; }
Json Write(float from);  // with the fewest digits that give the same number back
template <class T>
requires std::is_arithmetic_v<T> Json Write(const T& from) {
    if constexpr (std::is_same_v<T, bool>)
        return from;
    else if constexpr (std::is_floating_point_v<T>)
        return static_cast<double>(from);
    else if constexpr (std::is_same_v<T, uint64_t>)
        return from;
    else
        return static_cast<int64_t>(from);
}
template <class T>
requires std::is_enum_v<T> Json Write(const T& from) { return static_cast<int64_t>(from); }
template <JsonRecord T>
Json Write(const T& from) {
    return WriteFields(&from, [](void* record, JsonFields& list) { static_cast<T*>(record)->Fields(list); });
}
template <class T>
Json Write(const std::optional<T>& from);
template <class T>
Json Write(const std::vector<T>& from);
template <class K, class V>
Json Write(const OrderedMap<K, V>& from);
template <class K, class V>
Json Write(const std::map<K, V>& from);

// Keys of maps are texts or whole numbers.
inline void ReadKey(const std::string& from, std::string& to) { to = from; }
void ReadKey(const std::string& from, int& to);
inline const std::string& WriteKey(const std::string& from) { return from; }
std::string WriteKey(int from);

template <class T>
void Read(const Json& from, std::optional<T>& to) {
    if (!to) to.emplace();
    Read(from, *to);
}
template <class T>
void Read(const Json& from, std::vector<T>& to) {
    auto* list = std::get_if<Json::List>(&from.value);
    if (!list) WrongKind("a list");
    to.clear();
    to.reserve(list->size());
    for (auto& item : *list) {
        try {
            T value{};
            if (!item.IsNull()) Read(item, value);
            to.push_back(std::move(value));
        } catch (const JsonError& error) {
            Rethrow(error, "[" + std::to_string(to.size()) + "]");
        }
    }
}
template <class Map, class K>
void ReadMap(const Json& from, Map& to) {
    auto* record = std::get_if<Json::Record>(&from.value);
    if (!record) WrongKind("a record");
    to.clear();
    for (auto& [name, item] : *record) {
        try {
            K key{};
            ReadKey(name, key);
            auto& value = to[key];
            if (!item.IsNull()) Read(item, value);
        } catch (const JsonError& error) {
            Rethrow(error, "." + name);
        }
    }
}
template <class K, class V>
void Read(const Json& from, OrderedMap<K, V>& to) {
    ReadMap<OrderedMap<K, V>, K>(from, to);
}
template <class K, class V>
void Read(const Json& from, std::map<K, V>& to) {
    ReadMap<std::map<K, V>, K>(from, to);
}

template <class T>
Json Write(const std::optional<T>& from) {
    return from ? Write(*from) : Json();
}
template <class T>
Json Write(const std::vector<T>& from) {
    Json::List list;
    list.reserve(from.size());
    for (const T& item : from) list.push_back(Write(item));
    return list;
}
template <class Map>
Json WriteMap(const Map& from) {
    Json::Record record;
    for (auto& [key, item] : from) record.emplace_back(WriteKey(key), Write(item));
    return record;
}
template <class K, class V>
Json Write(const OrderedMap<K, V>& from) {
    return WriteMap(from);
}
template <class K, class V>
Json Write(const std::map<K, V>& from) {
    return WriteMap(from);
}

template <class T>
inline constexpr JsonKind kindOf{[](const Json& from, void* to) { Read(from, *static_cast<T*>(to)); },
                                 [](const void* from) { return Write(*static_cast<const T*>(from)); }};

}  // namespace json

template <class... T>
void JsonFields::All(std::string_view names, T&... values) {
    (Add(NextKey(names), &values, json::kindOf<T>), ...);
}

template <class T>
void FromJson(std::string_view text, T& to) {
    json::Read(Json::Parse(text), to);
}
template <class T>
T FromJson(std::string_view text) {
    T value{};
    FromJson(text, value);
    return value;
}
template <class T>
std::string ToJson(const T& value, bool indented = false) {
    return json::Write(value).Write(indented);
}
