/*
 * Finds the word around a character with ICU's word iterator, made anew for each call. Places come
 * and go as whole characters, while ICU counts UTF-16 units, so they are converted both ways.
 */
#include "engine/text/WordSeg.h"

#include "engine/base/Log.h"

#include <memory>
#include <unicode/brkiter.h>
#include <unicode/unistr.h>

namespace engine {

bool findWord(std::u32string_view text, int index, int& first, int& last) {
    if (index < 0 || index >= int(text.size())) return false;
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::BreakIterator> words(
        icu::BreakIterator::createWordInstance(icu::Locale::getSimplifiedChinese(), status));
    if (U_FAILURE(status) || !words) {
        logProblem("word segmentation", u_errorName(status));
        return false;
    }
    const auto units =
        icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(text.data()), int32_t(text.size()));
    words->setText(units);
    const int32_t unit = units.moveIndex32(0, index);
    // following() gives the first boundary behind the character, and previous() steps back from
    // there to the word's start.
    const int32_t end = words->following(unit);
    const int32_t start = words->previous();
    first = units.countChar32(0, start);
    // `end` lies just behind the word, but `last` is its last character.
    last = units.countChar32(0, end) - 1;
    return true;
}

}
