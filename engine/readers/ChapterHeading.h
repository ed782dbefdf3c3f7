#pragma once

#include <string_view>

namespace engine {

// What a line of a plain text book heads, the smaller first.
enum class HeadingKind { None, Section, Chapter, Volume };

struct ChapterHeading {
    // What lines such as "IV." and "IV. THE STORM" count. They are always unsure.
    static constexpr char16_t bareNumber = u'#';

    HeadingKind kind = HeadingKind::None;
    char16_t counted = 0; // 章, 节 …, where the line begins with 第 and a number
    int number = 0;
    // The title follows without a blank, so the line may be prose: "第八章春暖花开", "第一部分人走了". The
    // headings around tell (HeadingRuns.h).
    bool isUnsure = false;
    // The number of a line such as "3、…", which may also be a list's item, however long it is.
    int item = 0;
    bool isBare = false;  // "第四章", "CHAPTER IV": its name may stand on the next line
    bool isNamed = false; // "尾声", "Epilogue"
    // For who reads the file to fill in:
    bool isIndented = false;
    bool isBelowText = false;  // rather than right below another heading
    bool isListed = false;     // the line above or below counts on
    bool isInSentence = false; // which the text above hasn't ended, as above the number of a page
};

// By the look of the line, which comes with its blanks: "第一章 …", "Chapter 7: …", "3 …", "楔子".
ChapterHeading findHeading(std::u16string_view line);

}
