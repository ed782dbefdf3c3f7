// Read by the address sanitizer: the fonts' configuration keeps what it found until the process ends, and the
// library for PDF loses a large letter's outline when a drawing is given up within it.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:do_scavenging_malloc\nleak:do_scavenging_realloc";
}
