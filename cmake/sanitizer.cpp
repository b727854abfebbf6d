// Linked into sanitizer builds only.

// Keeps graphics drivers loaded to the end, so that the leak report can name them, and their leaks be told from ours.
extern "C" int dlclose(void*) { return 0; }

extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libEGL_mesa.so\nleak:libGLX_mesa.so\nleak:libLLVM\nleak:libdbus\nleak:libX11\n";
}
