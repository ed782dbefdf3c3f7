#pragma once

#include <string>

struct Options {
    std::string book;
    int width = 750;
    int height = 1334;
    int dpi = 326;
    int fontSize = 34;     // pixels
    std::string pngFolder; // empty: no pictures
    int firstPage = 1;
    int lastPage = 1 << 30;
    bool printsText = false;
    bool printsUnseen = false;
    bool printsTime = false;
    bool night = false;

    bool wants(int page) const { return page >= firstPage && page <= lastPage; }
};

// False when the arguments make no sense.
bool readOptions(int count, char** arguments, Options& options);
extern const char usage[];
