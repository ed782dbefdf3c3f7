#pragma once

#include <mupdf/fitz.h>

#include <chrono>
#include <cstddef>

// The library for PDF looks at no size by itself, and asks only between a page's commands whether a drawing
// may go on. But a file of some kilobytes may have terabytes of blanks there, or a list of all numbers among
// its objects.

constexpr int longestDrawing = 20; // in seconds

// While one exists, the library reads and draws no more on this thread than a book can need: then what it
// reads ends, and what it draws stays as it is.
class PDFReading {
public:
    explicit PDFReading(fz_cookie* cookie = nullptr); // one at a time; the cookie may end it
    ~PDFReading();
    PDFReading(const PDFReading&) = delete;
    PDFReading& operator=(const PDFReading&) = delete;

    // Of commands and objects, unpacked. Pictures and fonts have limits of their own.
    bool isTooMuch() const { return bytes > 128 << 20; }
    void count(size_t more) { bytes += more; }

    // Patterns and meshes paint much with few commands. The steps take about a nanosecond each.
    bool mayWork(double steps);
    bool isAborted() const;

    // Asked where nobody can end the library: it writes out a page's notes, of which there may be thousands,
    // looks up each entry of the contents among a million names, and decodes a picture for hours.
    bool hasTaken(int seconds) const {
        return std::chrono::steady_clock::now() - began > std::chrono::seconds(seconds);
    }

private:
    const std::chrono::steady_clock::time_point began = std::chrono::steady_clock::now();
    fz_cookie* cookie;
    size_t bytes = 0;
    double work = 0;
};

// The memory of a document, which outlives its context. What asks for more than there is fails.
class PDFMemory {
public:
    fz_alloc_context functions();

private:
    void* resize(void* old, size_t size);
    size_t used = 0;
};
