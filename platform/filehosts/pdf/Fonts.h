#pragma once

#include <mupdf/fitz.h>

#include <cstdio>
#include <map>
#include <string>

// The fonts for documents without their own, from a folder of the application's. What isn't there the library
// replaces by fonts of its own. All are open from the beginning: a hostile document has no file to open.
class Fonts {
public:
    explicit Fonts(const std::string& folder);

    void install(fz_context* context) const; // this object must outlive it

private:
    static fz_font* load(fz_context* context, const char* name, const std::string& file);

    std::map<std::string, std::FILE*> files;
};
