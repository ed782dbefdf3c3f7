/*
 * Fills an Options from the command line, on top of the defaults the struct gives. Switches set a
 * flag, other names that start with "--" take the argument behind them as value, and anything else
 * is the book, where the last one given wins.
 */
#include "Options.h"

#include <cstdio>
#include <cstring>

const char usage[] = R"(bookpages BOOK [options]: lays a book out and draws its pages
  --size 750x1334   the page, in pixels
  --dpi 326         its resolution
  --font-size 34    of plain text, in pixels
  --png DIR         writes the pages there as pictures
  --pages 3-8       only these pages, counted from 1; 0: all are laid out, but none drawn
  --night           light text on a dark page
  --text            prints the text of each page, with a form feed behind it
  --unseen          prints the words that can't be seen, and why
  --time            prints one line of JSON: pages, open_ms, layout_ms, draw_ms, first_page_ms, peak_mb
)";

bool readOptions(int count, char** arguments, Options& options) {
    for (int i = 1; i < count; i++) {
        std::string name = arguments[i];
        if (name == "--text")
            options.printsText = true;
        else if (name == "--time")
            options.printsTime = true;
        else if (name == "--unseen")
            options.printsUnseen = true;
        else if (name == "--night")
            options.night = true;
        else if (name.rfind("--", 0) != 0)
            options.book = name;
        else {
            // Moves on to the value. An unknown option also gets here, and fails below because
            // found stays 0.
            if (++i == count) return false;
            const char* value = arguments[i];
            int found = 0;
            // Both numbers are needed: "750x" converts only one, so the comparison leaves 0.
            if (name == "--size") found = std::sscanf(value, "%dx%d", &options.width, &options.height) == 2;
            if (name == "--dpi") found = std::sscanf(value, "%d", &options.dpi);
            if (name == "--font-size") found = std::sscanf(value, "%d", &options.fontSize);
            if (name == "--png") found = (options.pngFolder = value).size() > 0;
            if (name == "--pages") {
                found = std::sscanf(value, "%d-%d", &options.firstPage, &options.lastPage);
                // "3-8" sets both ends. "3" means that page alone, "3-" runs to the end, and "0"
                // makes both ends 0, which no page number matches.
                if (found == 1) options.lastPage = std::strchr(value, '-') ? 1 << 30 : options.firstPage;
            }
            // Less than 1 also covers the negative EOF that sscanf returns for an empty value.
            if (found < 1) return false;
        }
    }
    // setUpPage divides by the font size, so zero must not pass.
    return !options.book.empty() && options.width > 0 && options.height > 0 && options.fontSize > 0 &&
           options.dpi > 0;
}
