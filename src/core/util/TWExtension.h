#pragma once
#include <algorithm>
#include <cstddef>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/Log.h"
#include "base/Ordered.h"
#include "base/Text.h"
#include "engine/Math.h"
#include "engine/Random.h"
#include "engine/device/AudioSource.h"
#include "engine/scene/Fields.h"

// Small shared operations on numbers, lists, tables and texts. Chance is the engine's, never the board's.
namespace core::TWExtension {

std::string ToString(float input, int decimals, bool truncateZeroesAtEnd);
template <class T>
T ToLimited(T input, T from, T to) {  // `from` where that is above `to`
    return std::max(from, std::min(to, input));
}
float Pow(float input, float n);
engine::Vec3 Round(engine::Vec3 input);                    // rounds each number; halves go to the even neighbour
float ScaleDiff(engine::Vec2 input, engine::Vec2 bounds);  // the scale at which `input` covers `bounds`
float LinearInterp(float x1, float y1, float x2, float y2, float input);
float NonlinearInterp(float x1, float y1, float x2, float y2, float power, float input);

// The character if a name may have it, else 0: Latin and Russian letters, digits and the blank.
char32_t TMPValidate(char32_t character);

template <class T>
std::vector<int> AllIndexesOf(const std::vector<T>& input, const T& element) {
    std::vector<int> indexes;
    for (size_t i = 0; i < input.size(); ++i)
        if (input[i] == element) indexes.push_back(static_cast<int>(i));
    return indexes;
}

template <class T>
void Shuffle(std::vector<T>& list) {
    for (size_t n = list.size(); n > 1; --n) std::swap(list[n - 1], list[engine::random::Below(static_cast<int>(n))]);
}
template <class K, class V>
OrderedMap<K, V> Shuffle(const OrderedMap<K, V>& source) {
    std::vector<std::pair<K, V>> entries(source.begin(), source.end());
    Shuffle(entries);
    OrderedMap<K, V> shuffled;
    for (auto& [key, value] : entries) shuffled[key] = std::move(value);
    return shuffled;
}

template <class T>
T GetRandomElement(const std::vector<T>& list) {  // the type's default for an empty list
    return list.empty() ? T() : list[static_cast<size_t>(engine::random::Below(static_cast<int>(list.size())))];
}
// A random element, each as likely as its `Weight` says; null for an empty list.
template <class T>
const T* GetRandomElementByWeight(const std::vector<T>& source) {
    std::vector<const T*> ordered;
    for (auto& element : source) ordered.push_back(&element);
    std::stable_sort(ordered.begin(), ordered.end(), [](auto* a, auto* b) { return a->Weight > b->Weight; });
    float total = 0, sum = 0;
    for (auto* element : ordered) total += element->Weight;
    float random = engine::random::Between(0, total);
    logs::Info("Weight random: total weight = {}, random = {}", total, random);
    for (auto* element : ordered)
        if ((sum += element->Weight) >= random) return element;
    return nullptr;
}

// Moves the elements that `first` holds to the front; both groups keep their order.
template <class T>
void SetToFirst(std::vector<T>& list, const std::vector<T>& first) {
    std::stable_partition(list.begin(), list.end(),
                          [&](auto& item) { return std::find(first.begin(), first.end(), item) != first.end(); });
}
template <class K, class V>
void SetToFirst(OrderedMap<K, V>& table, const OrderedMap<K, V>& first) {
    std::vector<std::pair<K, V>> entries(table.begin(), table.end());
    std::stable_partition(entries.begin(), entries.end(), [&](auto& entry) { return first.contains(entry.first); });
    table.clear();
    for (auto& [key, value] : entries) table[key] = std::move(value);
}

template <class K, class V>
V FirstValue(const OrderedMap<K, V>& table) {  // the first value; the type's default for an empty table
    return table.empty() ? V() : table.begin()->second;
}

template <class T>
T Pop(std::vector<T>& list) {
    if (list.empty()) throw std::out_of_range("nothing to pop");
    T last = std::move(list.back());
    list.pop_back();
    return last;
}

template <class T>
std::vector<T> Splice(const std::vector<T>& list, size_t offset, size_t count) {
    auto begin = list.begin() + static_cast<ptrdiff_t>(std::min(offset, list.size()));
    return {begin, begin + std::min(static_cast<ptrdiff_t>(count), list.end() - begin)};
}

// Plays a clip once, over what the source plays; without a clip the source's own.
void PlaySFX(const engine::AudioSource& source, std::shared_ptr<const engine::AudioClip> clip, float volume = 1);
inline void PlaySFX(const engine::AudioSource& source) { PlaySFX(source, source.Clip()); }
// Makes this the source's clip and plays it.
void PlayMusic(engine::AudioSource& source, std::shared_ptr<const engine::AudioClip> clip);

// What stands in the component's field of that name, as templates call it; null if it has no such field, or `kind` says
// another type.
void* GetField(engine::Component& inObj, std::string_view fieldName, const engine::FieldKind* kind = nullptr);
template <class T>
T* GetReference(engine::Component& inObj, std::string_view fieldName) {
    return static_cast<T*>(GetField(inObj, fieldName, &engine::kindOfField<T>));
}

// Shows the text, shortened from its end until it fits and then ended with "..".
template <class Label>
void SetTextSize(Label& textPlace, const std::string& text, float maxWidth) {
    auto fits = [&](std::string_view shown) {
        textPlace.SetText(std::string(shown));
        return textPlace.PreferredSize().x <= maxWidth;
    };
    if (fits(text)) return;
    size_t fitting = 0, tooLong = text::Length(text);
    while (tooLong - fitting > 1) {
        const size_t middle = (fitting + tooLong) / 2;
        (fits(text::Prefix(text, middle)) ? fitting : tooLong) = middle;
    }
    textPlace.SetText(std::string(text::Prefix(text, fitting > 0 ? fitting - 1 : 0)) + "..");
}

}  // namespace core::TWExtension
