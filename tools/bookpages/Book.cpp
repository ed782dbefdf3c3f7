/*
 * Turns the path of a book into a list with one CEBookParams for each chapter, by way of the
 * engine's shared interfaces. Chapters of a text file all carry the same path and differ in their
 * byte range, while those of an EPUB book each name an HTML file.
 */
#include "Book.h"

#include "engine/entry/CEpubInterface.h"
#include "engine/entry/CTxtInterface.h"

using namespace engine;

namespace {

std::vector<CEBookParams> openTextFile(const std::string& path) {
    CTxtInterface& engine = CTxtInterface::getInstance();
    CEBookParams book(path, BookType::Txt);
    std::vector<CChapter> found;
    std::vector<CEBookParams> chapters;
    if (engine.loadDocument(book) != 0 || engine.getOutlines(book, found) != Opened) return chapters;
    for (const CChapter& chapter : found) {
        // The one object serves as a pattern: each round overwrites its range, and push_back
        // stores a copy.
        book.setStartByte(static_cast<int>(chapter.startByte));
        book.setEndByte(static_cast<int>(chapter.endByte));
        chapters.push_back(book);
    }
    return chapters;
}

}

std::vector<CEBookParams> openBook(const std::string& path) {
    if (path.ends_with(".txt")) return openTextFile(path);
    CEpubInterface& engine = CEpubInterface::getInstance();
    std::vector<CEBookParams> chapters;
    if (!engine.loadEpubContext({path, BookType::Epub})) return chapters;
    for (const std::string& file : engine.getHtmlFileList())
        chapters.emplace_back(file, BookType::Epub);
    return chapters;
}
