#pragma once
#include <memory>

#include "base/Json.h"

namespace game::library {

// Declares a record of texts and a member of that type.
#define TEXTS(Type, member, ...) \
    struct Type {                \
        std::string __VA_ARGS__; \
        FIELDS(__VA_ARGS__)      \
    } member

// For a record that is made of others, which are its bases, and adds nothing.
#define FIELDS_OF(...) \
    void Fields(JsonFields& list) { FieldsOfBases<__VA_ARGS__>(list, *this); }
template <class... Base, class Record>
void FieldsOfBases(JsonFields& list, Record& record) {
    (static_cast<Base&>(record).Fields(list), ...);
}

struct LocaleLibData;

// The texts of one subject, such as ShopTexts: who asks for them needs that subject's header alone, and isn't compiled
// again when another one gets a new text. Each subject has its line in LocaleLibrary.cpp.
template <class Subject>
const Subject& TextsOf(const LocaleLibData& all);

// The same, in the player's language. Held by who shows them, since a newer table may take their place.
template <class Subject>
std::shared_ptr<const Subject> Texts();

}  // namespace game::library
