// What a reader answers about its text: where something stands, and how much there is.
#include "engine/book/Settings.h"
#include "engine/model/HiddenText.h"
#include "engine/model/SideMarks.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"
#include "engine/text/ChineseForms.h"
#include "engine/text/Unicode.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

char32_t withoutCase(char32_t character) {
    return static_cast<char32_t>(u_foldCase(static_cast<UChar32>(character), U_FOLD_CASE_DEFAULT));
}

// What stands within words without being a part of them.
bool isBesideWords(const BaseElement& element) {
    return element.isInRubyText() || (element.isText() && getCharacter(element) == SoftHyphen);
}

// The query as the elements hold it: in the book's own characters.
std::u32string prepareQuery(const SearchRequest& request) {
    std::u32string query;
    bool traditional = Settings::getInstance().isBig5EncodingEnabled();
    for (size_t position = 0; position < request.text.size();) {
        char32_t character = decodeUtf8Char(request.text, position);
        if (traditional) character = convertCharToSimplified(character);
        if (character == SoftHyphen) continue;
        query += request.caseSensitive ? character : withoutCase(character);
    }
    return query;
}

std::u32string getContext(const ElementList& elements, int first, int last) {
    std::u32string context;
    bool traditional = Settings::getInstance().isBig5EncodingEnabled();
    const BaseLabel* block = nullptr;
    HiddenText hidden;
    SideMarks marks;
    for (int i = first; i <= last; ++i) {
        if (!elements[i] || hidden.contains(*elements[i]) || isBesideWords(*elements[i]))
            continue; // null for scripts and the like
        const BaseLabel* blockBefore = std::exchange(block, elements[i]->getBlock());
        const bool isApart = block != blockBefore || elements[i]->followsSpace();
        if (!context.empty() && isApart) context += U' ';
        if (marks.isLeftOut(*elements[i], context.ends_with(U' '))) continue;
        char32_t character = elements[i]->isText() ? getCharacter(*elements[i]) : U' ';
        context += traditional ? convertCharToTraditional(character) : character;
    }
    return context;
}

bool isTextOf(const ElementList& elements, int place, bool (*matches)(char32_t)) {
    return elements[place] && elements[place]->isText() && matches(getCharacter(*elements[place]));
}

bool isLetter(char32_t character) {
    return isWesternChar(character, false) && !isPunctuationOrSpace(character);
}

// Whether a word goes on from the element before.
bool goesOnWithWord(const ElementList& elements, int index) {
    return index > 0 && index < static_cast<int>(elements.size()) &&
           isTextOf(elements, index - 1, isLetter) && isTextOf(elements, index, isLetter) &&
           !elements[index]->followsSpace() && elements[index]->getBlock() == elements[index - 1]->getBlock();
}

// The context leaves out a word that it would cut, with what stands beside it, unless the match belongs to
// it.
void keepWholeWords(const ElementList& elements, SearchHit& hit) {
    const auto isGap = [&](int place) { return isTextOf(elements, place, isPunctuationOrSpace); };
    int first = hit.contextFirst, last = hit.contextLast;
    while (first < hit.first && goesOnWithWord(elements, first))
        ++first;
    while (last > hit.last && goesOnWithWord(elements, last + 1))
        --last;
    if (first > hit.contextFirst && !goesOnWithWord(elements, first)) {
        while (first < hit.first && isGap(first))
            ++first;
        hit.contextFirst = first;
    }
    while (hit.contextFirst < hit.first && isTextOf(elements, hit.contextFirst, isSpaceChar))
        ++hit.contextFirst;
    if (last < hit.contextLast && !goesOnWithWord(elements, last + 1)) {
        while (last > hit.last && isGap(last))
            --last;
        hit.contextLast = last;
    }
}

}

int BaseReader::searchText(const SearchRequest& request, const SearchCallback& report) const {
    std::u32string query = prepareQuery(request);
    if (query.empty()) return 0;

    // Pictures and breaks don't part a match, so only the characters are searched.
    std::u32string text;
    std::vector<int> places;
    text.reserve(elements.size());
    places.reserve(elements.size());
    constexpr int between = -1; // the place of a space that has no element
    HiddenText hidden;
    SideMarks marks;
    for (size_t i = 0; i < elements.size(); ++i) {
        if (!elements[i] || hidden.contains(*elements[i]) || isBesideWords(*elements[i])) continue;
        if (elements[i]->followsSpace() && !text.ends_with(U' ')) {
            text += U' ';
            places.push_back(between);
        }
        if (!elements[i]->isText() || marks.isLeftOut(*elements[i], text.ends_with(U' '))) continue;
        char32_t character = getCharacter(*elements[i]);
        text += request.caseSensitive ? character : withoutCase(character);
        places.push_back(static_cast<int>(i));
    }

    int hits = 0;
    for (size_t found = text.find(query); found != std::u32string::npos;
         found = text.find(query, found + query.size())) {
        size_t start = found, end = found + query.size() - 1;
        if (places[start] == between) ++start;
        if (start > end) continue;
        if (places[end] == between) --end;
        SearchHit hit{places[start], places[end]};
        int length = static_cast<int>(query.size());
        hit.contextFirst = std::max(hit.last - length - request.contextLength, 0);
        hit.contextLast = std::min(hit.contextFirst + length + 2 * request.contextLength,
                                   static_cast<int>(elements.size())) -
                          1;
        keepWholeWords(elements, hit);
        hit.context = getContext(elements, hit.contextFirst, hit.contextLast);
        ++hits;
        if (!report(hit)) break;
    }
    return hits;
}

int BaseReader::getWeightedCountOfRange(int first, int last, float imageFactor) const {
    int count = static_cast<int>(elements.size());
    int end = last < 0 ? count : std::min(last + 1, count);
    int sum = 0;
    for (int i = std::max(first, 0); i < end; ++i) {
        if (elements[i]) sum += elements[i]->isText() ? 1 : elements[i]->getWeight(imageFactor);
    }
    return sum;
}

bool BaseReader::findEndElementByWeight(int start, int amount, int tolerance, int& end,
                                        float imageFactor) const {
    // What is too short to be worth a break: less than a tenth of the tolerance and of the text.
    constexpr int longestRest = 899;
    auto isNegligible = [tolerance](int rest) { return rest < tolerance / 10 && rest <= longestRest; };

    int before = start > 0 ? getWeightedCountOfRange(0, start - 1, imageFactor) : 0;
    int total = getWeightedCount(imageFactor);
    int target = before + amount;
    if (total < target) {
        end = total - before;
        return false;
    }
    float ratio = static_cast<float>(target) / static_cast<float>(total);
    if (before == 0 && ratio < 0.1f && isNegligible(target)) {
        end = -1;
        return true;
    }
    if (ratio > 0.9f && isNegligible(total - target)) {
        end = static_cast<int>(elements.size()) - 1;
        return true;
    }
    for (int i = std::max(start, 0); i < static_cast<int>(elements.size()); ++i) {
        if (elements[i]) amount -= elements[i]->getWeight(imageFactor);
        if (amount >= 1) continue;
        end = i;
        return true;
    }
    end = total;
    return false;
}

}
