// Prints what the engine reads of EPUB books, and the chapters of plain text ones: bookinfo BOOK...

#include "engine/epub/CEpubBook.h"
#include "engine/readers/TxtBookReaderForChapterList.h"
#include "engine/text/Paths.h"
#include "engine/text/Unicode.h"
#include "engine/xml/XMLReader.h"

#include <cstdio>
#include <string>

namespace {

/// Counts the characters and tags of a page.
class PageCounter : public engine::XMLReader {
public:
    // Set on construction, so it holds before readFile hands over the first tag.
    PageCounter() { setHtmlMode(true); }

    std::size_t characters = 0;
    std::size_t tags = 0;

protected:
    void onStartTag(const char*, const char**) override { ++tags; }
    // Adds up over calls, so text that arrives in several pieces still gives one total. Characters
    // are counted, not bytes: "é" adds 1 though it takes two bytes in UTF-8.
    void onText(const char* text, std::size_t length) override {
        characters += engine::utf8CharCount({text, length});
    }
};

// A book that can't be opened prints nothing at all, not even its path.
void printBook(const std::string& path) {
    engine::CEpubBook book;
    if (!book.open(path)) return;

    std::printf("%s\n  title: %s\n  cover: %s\n", path.c_str(), engine::utf16ToUtf8(book.title()).c_str(),
                std::string(engine::stripBookPathPrefix(book.coverImage())).c_str());
    for (const std::string& file : book.spine()) {
        // A new counter for each spine file, so the totals start at zero.
        PageCounter page;
        // The counts are printed even when this is false; they then cover what was met before
        // reading stopped.
        const bool isRead = page.readFile(file) == engine::XMLReader::documentRead;
        std::printf("  page %s: %zu characters, %zu tags%s\n",
                    std::string(engine::stripBookPathPrefix(file)).c_str(), page.characters, page.tags,
                    isRead ? "" : ", MISSING");
    }
    for (const engine::NavEntry& entry : book.outline()) {
        // The width given to %*s pads an empty string, two spaces a level: depth 0 adds none,
        // depth 2 adds four to the fixed two.
        std::printf("  %*s%s -> %s#%s\n", entry.depth * 2, "", engine::utf16ToUtf8(entry.label).c_str(),
                    std::string(engine::stripBookPathPrefix(entry.file)).c_str(), entry.fragment.c_str());
    }
}

void printTextFile(const std::string& path) {
    // Found first because the reader takes the encoding when it is built.
    const engine::TextEncoding encoding = engine::detectFileEncoding(path);
    engine::TxtBookReaderForChapterList reader(encoding);
    if (reader.openFile(path) != engine::Opened) return;
    std::printf("%s\n  encoding: %s\n", path.c_str(), engine::encodingName(encoding));
    for (const engine::CChapter& chapter : reader.getChapters())
        std::printf("  %u to %u: %s\n", chapter.startByte, chapter.endByte, chapter.title.c_str());
}

}

int main(int count, char** arguments) {
    for (int i = 1; i < count; ++i) {
        const std::string path = arguments[i];
        // The ending is compared exactly, so "notes.TXT" goes to printBook.
        path.ends_with(".txt") ? printTextFile(path) : printBook(path);
    }
}
