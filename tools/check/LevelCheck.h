#pragma once
#include <string>

// Throws, with the reason, if a level can't be shown, or isn't worth playing.
void CheckLevel(const std::string& text);
