/*
 * Walks the label tree in document order with a stack of named counters, and stores the numbers
 * that styles ask for as attributes of the labels. For each label, count first applies its resets
 * and increments through change, then lets write store what show makes of the requests, and only
 * then goes on to the children. The stack and firstHere are shared by the whole walk, so a label's
 * place in it decides which counters it sees.
 */
#include "engine/model/Counters.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace engine {

namespace {

class Counting {
public:
    void count(BaseLabel& label);

private:
    struct Counter {
        // Points into a style's text, which must stay as it is during the walk.
        std::string_view name;
        int number = 0;
    };

    // Such as "section" or "chapter 3 section".
    void change(std::string_view counts, bool isReset);
    Counter& open(std::string_view name, size_t from);
    void write(BaseLabel& label, std::string_view text) const;
    std::string show(std::string_view request) const;

    static constexpr size_t mostCounters = 50;
    std::vector<Counter> counters; // inner ones hide outer ones of the same name
    size_t firstHere = 0;          // of those that end with the label around
};

// One that a label begins holds for the labels behind it, too, up to the end of the label around them.
void Counting::count(BaseLabel& label) {
    // A hidden label is left out with all its children, so nothing in it counts.
    if (label.getKind() == TagKind::LabelText || label.isHidden()) return;
    const CSSStyle& style = *label.getComputedStyle();
    // Resets come before increments, and both before writing: a label that resets and increments
    // one counter shows 1.
    change(style.counterReset, true);
    change(style.counterIncrement, false);
    change(style.writtenIncrement, false);
    write(label, style.textBefore);
    write(label, style.textAfter);
    // Counters opened above lie below the new firstHere and outlive this label; those that its
    // children open lie from there on and go with the resize.
    const size_t firstAround = std::exchange(firstHere, counters.size());
    for (BaseLabel* child : label.getChildren())
        count(*child);
    counters.resize(firstHere);
    firstHere = firstAround;
}

void Counting::change(std::string_view counts, bool isReset) {
    constexpr int none = -1'000'000;
    constexpr int64_t largest = 100'000;
    Counter* counter = nullptr;
    for (const std::string_view word : splitString(counts, " ")) {
        const int64_t number = stringToInt(word, none);
        if (number == none) {
            // A reset looks only among the counters of this level, so it hides an outer one of the
            // same name instead of overwriting it. An increment takes the innermost at any level.
            counter = &open(word, isReset ? firstHere : 0);
            counter->number = isReset ? 0 : counter->number + 1;
        } else if (counter) {
            // The bare name has already added 1, which is taken back here: from 2, "section 3"
            // goes to 3, then to 2 + 3 = 5.
            const int64_t before = isReset ? 0 : counter->number - 1;
            counter->number = static_cast<int>(std::clamp(before + number, -largest, largest));
        }
    }
}

// The innermost one, or a new one.
Counting::Counter& Counting::open(std::string_view name, size_t from) {
    for (size_t i = counters.size(); i > from; --i)
        if (counters[i - 1].name == name) return counters[i - 1];
    if (counters.size() < mostCounters) counters.push_back({name});
    return counters.back();
}

void Counting::write(BaseLabel& label, std::string_view text) const {
    const std::vector<std::string_view> parts =
        splitString(text, std::string_view(&CSSStyle::attributeMark, 1));
    for (const std::string_view part : parts)
        if (part.starts_with("counter"))
            label.changeTag(label.getKind(), label.getAttributes()->with(part, show(part)));
}

// As in "counter(chapter", "counter(chapter, upper-roman" and "counters(item, '.'".
std::string Counting::show(std::string_view request) const {
    const auto words = splitCSSValue(request.substr(request.find('(') + 1), ',', true);
    const bool showsAll = request.starts_with("counters") && words.size() > 1;
    // In "counters" the second word is the separator, so a style can only come after it.
    const int32_t kind = words.size() > (showsAll ? 2 : 1) ? cssListStyleTypeId(words.back()) : 0;
    std::u16string shown;
    for (const Counter& counter : counters) {
        if (words.empty() || counter.name != words.front()) continue;
        // The loop runs from outer to inner, so clearing leaves just the innermost one.
        if (!showsAll) shown.clear();
        if (!shown.empty()) shown += utf8ToUtf16(words[1].substr(1, words[1].size() - 2));
        shown += formatListMarker(kind == ListStyleType::Unset ? ListStyleType::Decimal : kind, 0,
                                  counter.number - 1);
    }
    return shown.empty() ? "0" : utf16ToUtf8(shown);
}

}

void writeCounters(BaseLabel& root) { Counting().count(root); }

}
