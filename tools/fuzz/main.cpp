// Feeds damaged input to the engine's readers: fuzz css|xml|epub SECONDS FILE...
// Build it with -DSANITIZE=ON. It starts from the given files and changes them at random; an input that ends
// the program, or keeps it busy for long, stays behind as fuzz.input.

#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/FileContent.h"
#include "engine/text/Log.h"
#include "engine/xml/XMLReader.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <random>
#include <string>
#include <unistd.h>
#include <vector>

namespace {

// main writes each input here, and readEpub opens it from here; the other two readers take the
// text from memory.
const std::string inputPath = "fuzz.input";
constexpr unsigned longestRead = 20; // seconds

// Takes the text through parsing, merging, applying each rule and asking for animated values. The
// results are dropped, as only getting through matters.
void readCSS(const std::string& text) {
    engine::CSSStyleSheet sheet;
    sheet.parseText(text, "/book.epub:css/a.css");
    engine::CSSStyleSheet merged;
    merged.merge(&sheet, true);
    for (const auto& [key, declarations] : sheet.getRules()) {
        engine::CSSStyle style;
        style.applyDeclarations(*declarations, &sheet);
        engine::TransformMatrix matrix;
        style.getAnimatedMatrix(matrix, {0, 0, 100, 100}, 500);
        style.getTextColor(-1, true, 500);
    }
    // The same text once more, as the content of a style attribute.
    engine::CSSStyleSheet::parseInlineStyle(text, {});
}

void readXML(const std::string& text) {
    struct HtmlReader : engine::XMLReader {
        HtmlReader() { setHtmlMode(true); }
    };
    HtmlReader().parseBuffer(text);
}

// Ignores its argument, since a book is opened by path: the input must already be written to
// inputPath.
void readEpub(const std::string&) {
    engine::CEpubBook book;
    if (!book.open(inputPath)) return;
    for (const std::string& file : book.spine())
        engine::readFileContent(file);
}

// Makes one to eight random changes: a byte put in, a piece cut, a piece of the other seed or of
// the text itself put in, or a byte replaced.
std::string damage(std::string text, const std::string& other, std::mt19937& random) {
    // A limit of 0 gives 0 instead of dividing by zero.
    const auto below = [&](size_t limit) { return limit ? random() % limit : 0; };
    for (size_t times = 1 + below(8); times > 0; --times) {
        // May equal the size, which insert and erase accept; only replacing a byte needs the check
        // below.
        const size_t at = below(text.size() + 1);
        // The nested draw favours short pieces: the inner one picks 0 to 63, the outer one
        // anything up to that.
        const size_t length = below(1 + below(64));
        switch (below(5)) {
        case 0:
            text.insert(at, 1, char(random()));
            break;
        case 1:
            text.erase(at, length);
            break;
        case 2:
            text.insert(at, other, below(other.size() + 1), length);
            break;
        case 3:
            // substr makes a copy first, so the text can be put into itself.
            text.insert(at, text.substr(below(text.size() + 1), length));
            break;
        default:
            if (at < text.size()) text[at] = char(random());
        }
    }
    return text;
}

}

int main(int count, char** arguments) {
    // More than three arguments means at least one file, so seeds is never empty when the loop
    // takes a remainder by its size.
    const std::string kind = count > 3 ? arguments[1] : "";
    void (*const read)(const std::string&) = kind == "css"    ? readCSS
                                             : kind == "xml"  ? readXML
                                             : kind == "epub" ? readEpub
                                                              : nullptr;
    if (!read) {
        std::fprintf(stderr, "fuzz css|xml|epub SECONDS FILE...\n");
        return 2;
    }
    engine::setLogSink([](std::string_view) {});
    std::vector<std::string> seeds;
    for (int i = 3; i < count; ++i)
        seeds.emplace_back(engine::readFileContent(arguments[i]).bytes());

    std::mt19937 random(std::random_device{}());
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(std::atoi(arguments[2]));
    size_t inputs = 0;
    for (; std::chrono::steady_clock::now() < end; ++inputs) {
        const std::string input =
            damage(seeds[random() % seeds.size()], seeds[random() % seeds.size()], random);
        // The temporary stream closes at the end of the statement, so the whole input is on disk
        // before it is read.
        std::ofstream(inputPath, std::ios::binary) << input;
        // Each call replaces the alarm before it. If a read takes longer, the signal ends the
        // program and the file stays.
        alarm(longestRead);
        read(input);
    }
    // Reached only when no input ended the program.
    std::remove(inputPath.c_str());
    std::printf("%zu inputs read\n", inputs);
}
