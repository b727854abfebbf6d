#pragma once
#include <string>

// The folders of the project and of this build. Functions, so that what one work tree has compiled serves all others.
std::string SourceDir();
std::string BuildDir();
