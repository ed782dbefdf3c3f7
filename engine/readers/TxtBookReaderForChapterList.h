#pragma once

#include "engine/readers/ChapterHeading.h"
#include "engine/readers/TxtReader.h"
#include "engine/readers/WrappedText.h"

#include <vector>

namespace engine {

// Finds the chapters of a whole plain text book by their headings. Long chapters come in pieces, so that each
// can be laid out quickly.
class TxtBookReaderForChapterList : public TxtReader {
public:
    explicit TxtBookReaderForChapterList(TextEncoding encoding) : TxtReader({}, encoding) {}

    std::vector<CChapter> getChapters() override { return chapters; }

protected:
    void beginDocument(std::string_view content) override;
    void addLine(std::u16string_view line, uint32_t offset) override;
    void endDocument(const std::string& path, std::string_view content) override;

private:
    void makeChapters();
    HeadingKind addHeading(HeadingKind kind, HeadingKind above, CChapter chapter);
    bool isBlank(std::string_view bytes);
    void addPieces(const CChapter& chapter, std::string_view content, std::vector<CChapter>& pieces) const;
    size_t findCut(std::string_view content, size_t start) const;
    size_t findBreak(std::string_view window, std::u16string_view marks) const;
    size_t characterStart(std::string_view content, size_t start, size_t at) const;

    std::vector<CChapter> chapters;
    std::vector<ChapterHeading> headings;
    std::vector<CChapter> headed; // by each of them, if it is one; ends where the chapter before does
    bool isBelowText = true;      // rather than right below a heading, but for blank lines
    WrappedText wrapped;
    size_t lastLength = 0; // of the line before
    int lastItem = 0;
    bool isInSentence = false; // which the line before hasn't ended
};

}
