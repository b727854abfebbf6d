/*
 * Hands out the two folder paths that the build defines.
 */
#include "Places.h"

std::string SourceDir() { return SOURCE_DIR; }
std::string BuildDir() { return BUILD_DIR; }
