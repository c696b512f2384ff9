// What the leak check of the sanitizer must know about the system's own libraries.

// It can name the owner of a piece of memory only while that library is loaded, so none is unloaded.
extern "C" int dlclose(void*) {
  return 0;
}

extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus-1.so\nleak:libfontconfig.so\n";
}
