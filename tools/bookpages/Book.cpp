#include "Book.h"

#include "engine/entry/Application.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/FileEncoding.h"
#include "engine/readers/BookReader.h"
#include "engine/readers/TxtBookReader.h"
#include "engine/readers/TxtBookReaderForChapterList.h"

using namespace engine;

namespace {

std::vector<OpenChapter> openTextFile(const std::string& path, const std::string& styleSheet) {
    TextEncoding encoding = detectFileEncoding(path);
    TxtBookReaderForChapterList list(encoding);
    std::vector<OpenChapter> chapters;
    if (list.openFile(path) != Opened) return chapters;
    for (const CChapter& chapter : list.getChapters())
        chapters.push_back([=]() -> std::unique_ptr<BaseReader> {
            auto reader = std::make_unique<TxtBookReader>(styleSheet, encoding);
            bool isOpen = reader->openByteRange(path, chapter.startByte, chapter.endByte) == Opened;
            return isOpen ? std::move(reader) : nullptr;
        });
    return chapters;
}

}

std::vector<OpenChapter> openBook(const std::string& path, const std::string& styleSheet) {
    if (path.ends_with(".txt")) return openTextFile(path, styleSheet);
    auto book = Application::getInstance().getEpubBook();
    std::vector<OpenChapter> chapters;
    if (!book->open(path)) return chapters;
    for (const std::string& file : book->spine())
        chapters.push_back([=]() -> std::unique_ptr<BaseReader> {
            auto reader = std::make_unique<BookReader>(styleSheet);
            return reader->openFile(file) == Opened ? std::move(reader) : nullptr;
        });
    return chapters;
}
