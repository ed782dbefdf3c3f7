// booktext BOOK: the text of an EPUB book as the engine reads it, chapter by chapter. Behind each chapter's
// path stands what was read: elements, labels, milliseconds.
#include "engine/entry/Application.h"
#include "engine/epub/CEpubBook.h"
#include "engine/readers/BookReader.h"
#include "engine/text/Unicode.h"

#include <chrono>
#include <iostream>

using namespace engine;

namespace {

// Each element that isn't text becomes a line break, and empty entries are skipped. A space
// flagged on an element goes in front of it, even in front of a break.
std::string textOf(const BaseReader& reader) {
    std::string text;
    for (const BaseElement* element : reader.getElements()) {
        if (!element) continue;
        if (element->followsSpace()) text += ' ';
        appendUtf8(element->isText() ? getCharacter(*element) : U'\n', text);
    }
    return text;
}

// Prints the chapter even when reading fails, with whatever elements the reader holds; only the
// result tells the caller.
bool printChapter(const std::string& path) {
    auto start = std::chrono::steady_clock::now();
    BookReader reader;
    int result = reader.openFile(path);
    // Taken before textOf runs, so the time covers reading alone.
    std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
    std::cout << "== " << path << " | " << reader.getElements().size() << " elements, " << time.count()
              << " ms\n"
              << textOf(reader) << '\n';
    return result == Opened;
}

}

int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "booktext BOOK\n";
        return 2;
    }
    auto book = Application::getInstance().getEpubBook();
    if (!book->open(arguments[1])) {
        std::cerr << arguments[1] << " can't be opened\n";
        return 1;
    }
    bool complete = true;
    // &= has no short cut, so the chapters behind a failed one are still printed, and one failure
    // is enough for exit code 1.
    for (const std::string& chapter : book->spine())
        complete &= printChapter(chapter);
    return complete ? 0 : 1;
}
