#pragma once
#include <string>

#include "base/Json.h"

// What is different in the second document, a line for each key: "lives.count 5 -> 4". The stamp of the last change
// goes without saying.
std::string Changes(const Json& before, const Json& after);
