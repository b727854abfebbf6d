#pragma once
#include <memory>
#include <string_view>
#include <typeinfo>

namespace engine {

// The named things that templates refer to: pictures, fonts, sounds, other templates.
class Assets {
public:
    virtual ~Assets() = default;

    template <class T>
    std::shared_ptr<T> Find(std::string_view name) {  // the thing of that name; null if there is none
        return std::static_pointer_cast<T>(FindAny(typeid(T), name));
    }

private:
    // `kind` is the type that the result points to, as in typeid(Sprite).
    virtual std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view name) = 0;
};

}  // namespace engine
