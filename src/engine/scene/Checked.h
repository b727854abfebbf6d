#pragma once
#include <string>

namespace engine {

// A component that can tell what is wrong with its template although each field is right by itself. The content check
// asks it; the game never does.
class Checked {
public:
    virtual std::string Complaint() const = 0;  // what is wrong; empty if all is well

protected:
    ~Checked() = default;
};

}  // namespace engine
