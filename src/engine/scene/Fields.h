#pragma once
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/Text.h"
#include "engine/content/Assets.h"
#include "engine/scene/Object.h"

// What templates can say about a component, told once in C++, in the class's source:
//
//     COMPONENT(ShopWindow, Window, _buyButton, Optional(_ribbon), _delay)
//
// In its header stands `void Fields(FieldList&) override;`. In templates the fields are called buyButton, ribbon,
// delay: the last name of what is written here, without the leading underscore. References and assets have to be set
// unless they are Optional.
namespace engine {

struct Border;
struct Element;
class FieldList;

struct FieldError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Where a field's value stands.
struct FieldSource {
    std::string_view text;             // the value as it is written, in an attribute or inside an element
    const Element* element = nullptr;  // the element that holds the value of a record or of a list's item
    int index = 0;                     // the item's place among the elements of the same field
    Object* object = nullptr;          // the object at which paths begin
    Assets* assets = nullptr;
    std::vector<std::string>* complaints = nullptr;

    Object& Follow() const;  // the object at the end of the path in the text; throws FieldError
    void ReadRecord(void (*fields)(void* record, FieldList& list), void* record) const;
};

// How one kind of field is read. What a clip can blend consists of so many floats.
struct FieldKind {
    void (*read)(const FieldSource& from, void* to);
    // Reads the value now, and gives what sets it later, as often as wanted.
    std::function<void(void* to)> (*keep)(const FieldSource& from);
    int numbers = 0;
    bool refers = false;  // whether the field refers to an object or an asset
};

template <class T>
struct OptionalField {
    T& value;
};
template <class T>
OptionalField<T> Optional(T& value) {
    return {value};
}

// One pass over the fields of a component or record.
class FieldList {
public:
    // `value` is what the kind's `read` gets: the field, or its owner.
    virtual void Add(std::string_view name, void* value, const FieldKind& kind, bool optional = false) = 0;
    template <class... T>
    void All(std::string_view names, T&&... values);

protected:
    ~FieldList() = default;

private:
    template <class T>
    void AddField(std::string_view name, T& value);
    template <class T>
    void AddField(std::string_view name, OptionalField<T> field);
    static std::string_view NextName(std::string_view& names);
};

// Fields of a plain struct that stands in a component's field. Inside the struct.
#define RECORD_FIELDS(...) \
    void Fields(engine::FieldList& list) { list.All(#__VA_ARGS__, __VA_ARGS__); }

// Fields of a class that isn't in templates itself, only what is derived from it.
#define COMPONENT_FIELDS(Class, Base, ...)               \
    void Class::Fields(engine::FieldList& list) {        \
        Base::Fields(list);                              \
        __VA_OPT__(list.All(#__VA_ARGS__, __VA_ARGS__);) \
    }

// A class that templates may name. Without base and fields it has none of its own, and declares no Fields.
#define COMPONENT(Class, ...)                                                         \
    __VA_OPT__(COMPONENT_FIELDS(Class, __VA_ARGS__))                                  \
    [[maybe_unused]] static const bool registered##Class = engine::RegisterComponent( \
        #Class, []() -> std::unique_ptr<engine::Component> { return std::make_unique<Class>(); });

using ComponentMaker = std::unique_ptr<Component> (*)();
bool RegisterComponent(std::string_view name, ComponentMaker make);
ComponentMaker FindComponent(std::string_view name);  // what makes components of that name; null if there are none

// What is read as a row of floats: one number stands for all.
template <class T>
inline constexpr int numbersIn = 0;
template <>
inline constexpr int numbersIn<float> = 1;
template <>
inline constexpr int numbersIn<Vec2> = 2;
template <>
inline constexpr int numbersIn<Vec3> = 3;
template <>
inline constexpr int numbersIn<Rect> = 4;
template <>
inline constexpr int numbersIn<Border> = 4;

void ReadNumbers(std::string_view text, float* to, int count);
int64_t ReadInteger(std::string_view text);
void Read(const FieldSource& from, bool& to);
void Read(const FieldSource& from, std::string& to);
void Read(const FieldSource& from, Color& to);  // #rrggbb or #rrggbbaa

template <class T>
requires(numbersIn<T> > 0) void Read(const FieldSource& from, T& to) {
    ReadNumbers(from.text, reinterpret_cast<float*>(&to), numbersIn<T>);
}

template <class T>
requires std::is_integral_v<T>
void Read(const FieldSource& from, T& to) {
    const int64_t number = ReadInteger(from.text);
    if (!std::in_range<T>(number)) throw FieldError("the number is too large");
    to = static_cast<T>(number);
}

// The compiler's own text for a value of an enum: its name, or a number in brackets where there is none.
template <auto value>
constexpr std::string_view EnumName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("value = ") + 8);
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
}
int64_t ReadNames(std::string_view text, const std::string_view* names, size_t count);

// By name; several names with spaces between them make a set of flags. Values from 0 to 127.
template <class T>
requires std::is_enum_v<T>
void Read(const FieldSource& from, T& to) {
    static constexpr auto names = []<size_t... i>(std::index_sequence<i...>) {
        return std::array{EnumName<static_cast<T>(i)>()...};
    }
    (std::make_index_sequence<128>());
    to = static_cast<T>(ReadNames(from.text, names.data(), names.size()));
}

template <class T>
requires requires(T& record, FieldList& list) { record.Fields(list); }
void Read(const FieldSource& from, T& to) {
    from.ReadRecord([](void* record, FieldList& list) { static_cast<T*>(record)->Fields(list); }, &to);
}

template <class T>
void Read(const FieldSource& from, Ref<T>& to) {
    Object& object = from.Follow();
    if constexpr (std::is_same_v<T, Object>) {
        to = &object;
    } else {
        T* target = object.Get<T>();
        if (!target) throw FieldError("'" + object.name + "' has no " + text::ClassName(typeid(T)));
        to = Ref<T>(target, object.life.id());
    }
}

template <class T>
void Read(const FieldSource& from, std::shared_ptr<T>& to) {
    to = from.assets->Find<T>(from.text);
    if (!to) throw FieldError("no " + text::ClassName(typeid(T)) + " '" + std::string(from.text) + "'");
}

// Items with commas between them, or an element for each.
template <class T>
void Read(const FieldSource& from, std::vector<T>& to) {
    if (from.index == 0) to.clear();
    if (from.element) return Read(from, to.emplace_back());
    if (text::Trim(from.text).empty()) return;
    for (std::string_view item : text::Split(from.text, ',')) {
        FieldSource source = from;
        source.text = text::Trim(item);
        Read(source, to.emplace_back());
    }
}

template <class T>
inline constexpr bool refersTo = false;
template <class T>
inline constexpr bool refersTo<Ref<T>> = true;
template <class T>
inline constexpr bool refersTo<std::shared_ptr<T>> = true;
template <class T>
inline constexpr bool refersTo<std::vector<T>> = refersTo<T>;

template <class T>
inline constexpr FieldKind kindOfField{[](const FieldSource& from, void* to) { Read(from, *static_cast<T*>(to)); },
                                       [](const FieldSource& from) -> std::function<void(void*)> {
                                           T value{};
                                           Read(from, value);
                                           return [value](void* to) { *static_cast<T*>(to) = value; };
                                       },
                                       std::is_same_v<T, Color> ? 4 : numbersIn<T>, refersTo<T>};

template <class Owner, class Value>
std::function<void(void*)> KeepCall(const FieldSource& from, void (Owner::*set)(Value)) {
    std::remove_cvref_t<Value> value{};
    Read(from, value);
    return [set, value](void* owner) { (static_cast<Owner*>(owner)->*set)(value); };
}
// A field that is set by a call: list.Add("active", this, setBy<&Object::SetActive>)
template <auto set>
inline constexpr FieldKind setBy{[](const FieldSource& from, void* owner) { KeepCall(from, set)(owner); },
                                 [](const FieldSource& from) { return KeepCall(from, set); }};

template <class T>
void FieldList::AddField(std::string_view name, T& value) {
    Add(name, &value, kindOfField<T>);
}
template <class T>
void FieldList::AddField(std::string_view name, OptionalField<T> field) {
    Add(name, &field.value, kindOfField<T>, true);
}
template <class... T>
void FieldList::All(std::string_view names, T&&... values) {
    (AddField(NextName(names), values), ...);
}

}  // namespace engine
