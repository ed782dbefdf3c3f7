#include "engine/readers/HeadingRuns.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

constexpr int noNumber = -1;

// A chapter's own text may name it or the next one.
bool isCounted(int number, int before, int after) {
    return (before + 1 == number && before != noNumber && after != number) ||
           (number + 1 == after && before != number);
}

// Many files have each title twice.
bool repeats(const ChapterHeading& line, const ChapterHeading& above) {
    return !line.isBelowText && line.counted && line.counted == above.counted && line.number == above.number;
}

// The unsure ones among lines that count the same, such as chapters.
void judge(const std::vector<ChapterHeading>& lines, const std::vector<size_t>& places, bool isAlone,
           std::vector<bool>& areTrue) {
    // Most files indent either their paragraphs or their titles.
    const auto isIndented = [&](size_t place) { return lines[place].isIndented; };
    const bool areIndented = size_t(std::ranges::count_if(places, isIndented)) * 2 > places.size();
    const auto looksUsual = [&](size_t place) {
        return !lines[place].isUnsure || isIndented(place) == areIndented;
    };
    std::vector<int> numbersBefore;
    int last = noNumber, next = noNumber;
    for (size_t place : places) {
        numbersBefore.push_back(last);
        if (looksUsual(place)) last = lines[place].number;
    }
    size_t counted = 0;
    for (size_t i = places.size(); i-- > 0;) {
        const ChapterHeading& line = lines[places[i]];
        if (line.isUnsure && isCounted(line.number, numbersBefore[i], next)) {
            areTrue[places[i]] = true;
            ++counted;
        }
        if (looksUsual(places[i])) next = line.number;
    }
    if (!isAlone && counted * 2 <= places.size()) return;
    for (size_t place : places)
        if (looksUsual(place)) areTrue[place] = true;
}

// Numbers alone are chapters where no line says that it is one. Those of pages stand in the middle of
// sentences.
bool areBareNumbersChapters(const std::vector<ChapterHeading>& lines) {
    size_t bare = 0, inSentences = 0;
    for (const ChapterHeading& line : lines) {
        if (line.counted != ChapterHeading::bareNumber) {
            if (line.kind == HeadingKind::Chapter && !line.isUnsure && !line.isNamed) return false;
            continue;
        }
        ++bare;
        if (line.isInSentence) ++inSentences;
    }
    return inSentences <= 1 + bare / 5; // the first one may stand below the book's title
}

}

std::vector<bool> findTrueHeadings(const std::vector<ChapterHeading>& lines) {
    std::vector<bool> areTrue(lines.size());
    const bool takesBareNumbers = areBareNumbersChapters(lines);
    std::map<char16_t, std::vector<size_t>> sameWord;
    for (size_t i = 0; i < lines.size(); ++i) {
        areTrue[i] = !lines[i].isUnsure && !lines[i].isListed;
        if (lines[i].counted == ChapterHeading::bareNumber && (!takesBareNumbers || lines[i].isListed))
            continue;
        const bool isNew = i == 0 || !repeats(lines[i], lines[i - 1]);
        if (lines[i].counted && isNew) sameWord[lines[i].counted].push_back(i);
    }
    const bool hasOneChapter = sameWord[u'章'].size() == 1 && sameWord[u'回'].size() < 2;
    for (const auto& [word, places] : sameWord)
        judge(lines, places, word == u'章' && hasOneChapter, areTrue);
    for (size_t i = 1; i < lines.size(); ++i)
        if (repeats(lines[i], lines[i - 1])) areTrue[i] = areTrue[i - 1];
    return areTrue;
}

}
