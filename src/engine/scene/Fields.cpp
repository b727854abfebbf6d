/*
 * Reads the text of fields into values, and keeps the makers of components by name. The readers
 * throw FieldError on text that doesn't fit, which FieldReader turns into a complaint with its
 * place. Follow is the way from a path to an object, and starts at the source's object.
 */
#include "engine/scene/Fields.h"

#include <map>

namespace engine {

static auto& Makers() {
    // Made at the first call, so registrations that run before main can come in any order.
    static std::map<std::string, ComponentMaker, std::less<>> makers;
    return makers;
}

bool RegisterComponent(std::string_view name, ComponentMaker make) {
    if (!Makers().emplace(name, make).second) throw std::logic_error("two components are called " + std::string(name));
    return true;
}

ComponentMaker FindComponent(std::string_view name) {
    auto found = Makers().find(name);
    return found == Makers().end() ? nullptr : found->second;
}

// "Optional(_format.font)" is the field "font".
std::string_view FieldList::NextName(std::string_view& names) {
    std::string_view name = text::NextName(names);
    if (name.ends_with(')')) name.remove_suffix(1);
    // Without a bracket or dot the search gives npos, and npos + 1 is 0, so "_delay" stays whole
    // here and loses its underscore next.
    name.remove_prefix(name.find_last_of("(.") + 1);
    name.remove_prefix(std::min(name.find_first_not_of('_'), name.size()));
    return name;
}

static std::string_view NextWord(std::string_view& text) {
    text = text::Trim(text);
    std::string_view word = text.substr(0, text.find_first_of(" \t\r\n"));
    text.remove_prefix(word.size());
    return word;
}

void ReadNumbers(std::string_view text, float* to, int count) {
    int read = 0;
    for (std::string_view word = NextWord(text); !word.empty(); word = NextWord(text), ++read) {
        auto number = text::ToNumber<float>(word);
        // The count is checked before the number is stored, so a surplus one never lands behind
        // the array.
        if (!number || read == count)
            throw FieldError(fmt::format("expected {} number{}", count, count > 1 ? "s" : ""));
        to[read] = *number;
    }
    // For three floats "2" gives 2, 2, 2, while "5 6" sets the first two and leaves the third as
    // it was. No number at all throws.
    if (read == 1) std::fill(to + 1, to + count, to[0]);
    // A depth may be left out.
    else if (read != count && !(count == 3 && read == 2))
        throw FieldError(fmt::format("expected {} numbers", count));
}

int64_t ReadInteger(std::string_view text) {
    if (auto number = text::ToNumber<int64_t>(text)) return *number;
    throw FieldError("expected a whole number");
}

void Read(const FieldSource& from, bool& to) {
    if (from.text != "true" && from.text != "false") throw FieldError("expected true or false");
    to = from.text == "true";
}

void Read(const FieldSource& from, std::string& to) { to = from.text; }

void Read(const FieldSource& from, Color& to) {
    const auto color = ReadColor(from.text);
    if (!color) throw FieldError("expected a colour, as #rrggbb or #rrggbbaa");
    to = *color;
}

int64_t ReadNames(std::string_view text, const std::string_view* names, size_t count) {
    int64_t value = 0;
    std::string_view word = NextWord(text);
    // Runs at least once, so that empty text is refused too.
    do {
        auto name = std::find(names, names + count, word);
        if (name == names + count || word.empty()) {
            std::vector<std::string> known;
            // A name with a bracket belongs to a value that the enum doesn't name, so it isn't
            // offered.
            for (size_t i = 0; i < count; ++i)
                if (names[i].find(')') == names[i].npos) known.emplace_back(names[i]);
            throw FieldError("expected one of " + text::Join(known, ", "));
        }
        // A name's index is its value: flags with the values 1 and 4 together give 5.
        value |= name - names;
    } while (!(word = NextWord(text)).empty());
    return value;
}

// The first name may stand at any depth, the nearest one counts; each further one is a child of the one before. "." is
// the object itself, ".." its parent.
Object& FieldSource::Follow() const {
    auto fail = [this](const char* why) {
        throw FieldError(fmt::format("{} '{}' below '{}'", why, text, object->name));
    };
    Object* from = object;
    std::string_view path = text;
    auto cut = [&path] {
        std::string_view name = path.substr(0, path.find('/'));
        // Takes the slash as well; behind the last name there is none, hence the limit.
        path.remove_prefix(std::min(name.size() + 1, path.size()));
        return name;
    };
    while (path.starts_with('.')) {
        if (cut() == "..") from = from->Parent();
        // The root has no parent, so a ".." too many fails here before the pointer is used.
        if (!from) fail("no");
        if (path.empty()) return *from;
    }
    std::vector<Object*> level = from->Children(), found;
    const std::string_view first = cut();
    // Searches level by level and stops after the first level with a match, so a deeper object of
    // the same name doesn't matter. Two on one level are refused, even if only one of them has the
    // rest of the path.
    while (found.empty() && !level.empty()) {
        std::vector<Object*> below;
        for (Object* candidate : level) {
            if (candidate->name == first) found.push_back(candidate);
            below.insert(below.end(), candidate->Children().begin(), candidate->Children().end());
        }
        level = std::move(below);
    }
    if (found.size() > 1) fail("more than one");
    // For "../shop/button" the loop above has gone to the parent, "shop" was searched below it,
    // and Find gets "button".
    Object* target = found.empty() ? nullptr : path.empty() ? found[0] : found[0]->Find(path);
    if (!target) fail("no");
    return *target;
}

}  // namespace engine
