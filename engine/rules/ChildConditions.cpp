/*
 * Gives each different condition on a label's place a bit, so that the answer for a label is one
 * mask of 32 bits. Selectors come first, through read and addEarlierSibling, which enter their
 * conditions in a list that they share; metBy then goes through that list for a label. A bit is
 * the condition's place in the list, so entries must not be moved or removed once a bit is handed
 * out.
 */
#include "engine/rules/ChildConditions.h"

#include "engine/model/BaseLabel.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <string>

namespace engine {

// Of a formula the parser has left out blanks and "+": "2n+1" comes as "2n1".
std::optional<ChildConditions::Condition> ChildConditions::parse(std::string_view name) {
    constexpr std::string_view ofPlace = "nth-child(", negation = "not-";
    // The rest is parsed as a condition of its own and turned round, so "not-last-child" becomes
    // Last with isNegated set.
    if (name.starts_with(negation)) {
        std::optional<Condition> condition = parse(name.substr(negation.size()));
        if (condition) condition->isNegated = !condition->isNegated;
        return condition;
    }
    // The defaults say it already: step 0 and first 1 mean the first place alone.
    if (name == "first-child") return Condition{};
    if (name == "last-child") return Condition{Condition::Last};
    if (name == "last-of-type") return Condition{Condition::LastOfTag};
    if (name == "first-of-type") return Condition{Condition::FirstOfTag};
    if (!name.starts_with(ofPlace) || !name.ends_with(')')) return {};
    const std::string_view formula = name.substr(ofPlace.size(), name.size() - ofPlace.size() - 1);
    if (formula == "odd") return Condition{Condition::Place, 2, 1};
    if (formula == "even") return Condition{Condition::Place, 2, 2};
    if (formula.empty() || formula.find_first_not_of("0123456789n-") != formula.npos) return {};
    const size_t n = formula.find('n');
    if (n == formula.npos) return Condition{Condition::Place, 0, stringToInt(std::string(formula))};
    const std::string_view step = formula.substr(0, n);
    // "2n1" gives step 2 and first 1, the places 1, 3, 5 and so on; "-n3" gives step -1 and first
    // 3, the places 3, 2 and 1.
    return Condition{Condition::Place,
                     step.empty()  ? 1
                     : step == "-" ? -1
                                   : stringToInt(std::string(step)),
                     stringToInt(std::string(formula.substr(n + 1)))};
}

// Its bit, or 0.
uint32_t ChildConditions::add(const Condition& condition) {
    constexpr size_t mostConditions = 32;
    const auto place = static_cast<size_t>(std::ranges::find(conditions, condition) - conditions.begin());
    // Only a new condition can get place 32, when the list is full; a known one still gets its
    // bit. Shifting a uint32_t by 32 would be undefined.
    if (place == mostConditions) return 0;
    if (place == conditions.size()) conditions.push_back(condition);
    return uint32_t(1) << place;
}

uint32_t ChildConditions::addEarlierSibling(std::string_view tag,
                                            const std::vector<std::string_view>& classes) {
    Condition condition{Condition::BehindSibling};
    condition.tag = tag;
    condition.classes.assign(classes.begin(), classes.end());
    const uint32_t bit = add(condition);
    siblingBits |= bit;
    return bit;
}

std::optional<uint32_t> ChildConditions::read(std::string_view text) {
    uint32_t bits = 0;
    while (!text.empty()) {
        // Dropped without a look, so the text has to start with a colon. After each round it
        // starts at the next one or is empty.
        text.remove_prefix(1); // the colon
        const size_t end = std::min(text.find(':'), text.size());
        const std::optional<Condition> condition = parse(text.substr(0, end));
        if (!condition) return {};
        const uint32_t bit = add(*condition);
        // Conditions entered before the one that fails stay in the list, but the selector as a
        // whole gets no bits.
        if (!bit) return {};
        asksForLast |= condition->kind == Condition::Last || condition->kind == Condition::LastOfTag;
        bits |= bit;
        text.remove_prefix(end);
    }
    return bits;
}

bool ChildConditions::isMet(const Condition& condition, const BaseLabel& label) {
    if (condition.kind == Condition::Last) return label.isLastChild();
    if (condition.kind == Condition::LastOfTag) return label.isLastOfItsTag();
    if (condition.kind == Condition::FirstOfTag) return label.isFirstOfItsTag();
    // For "2n+1" child 5 is 4 beyond the first, and 4 / 2 = 2 is a valid n. For "-n+3" child 4 is
    // 1 beyond, and 1 / -1 = -1 is none. Step 0 is answered before, as it can't divide.
    const int beyond = label.getChildNumber() - condition.first;
    if (condition.step == 0) return beyond == 0;
    return beyond % condition.step == 0 && beyond / condition.step >= 0;
}

uint32_t ChildConditions::metBy(const BaseLabel& label) {
    // Conditions on siblings are answered together from what is remembered in passed, so the loop
    // leaves them out.
    uint32_t bits = siblingBits ? metBehindSiblings(label) : 0;
    for (size_t i = 0; i < conditions.size(); ++i)
        if (conditions[i].kind != Condition::BehindSibling &&
            isMet(conditions[i], label) != conditions[i].isNegated)
            bits |= uint32_t(1) << i;
    return bits;
}

// Labels are asked about in their order, so each is looked at once for those behind it.
uint32_t ChildConditions::metBehindSiblings(const BaseLabel& label) {
    const BaseLabel* parent = label.getParent();
    if (!parent) return 0;
    Passed& before = passed[parent];
    // A label nearer the front than those counted would get the bits of siblings behind it, so the
    // count starts again at the parent's first child.
    if (before.count > label.getChildIndex()) before = {};
    for (; before.count < label.getChildIndex(); ++before.count) {
        const BaseLabel& sibling = *parent->getChildren()[static_cast<size_t>(before.count)];
        if (sibling.getKind() == TagKind::LabelText) continue;
        const std::vector<std::string_view> names = splitString(sibling.getClass(), " ");
        for (size_t i = 0; i < conditions.size(); ++i) {
            const Condition& wanted = conditions[i];
            const bool fits = wanted.kind == Condition::BehindSibling &&
                              (wanted.tag.empty() || wanted.tag == sibling.getTagName()) &&
                              std::ranges::all_of(wanted.classes, [&](const std::string& name) {
                                  return std::ranges::find(names, name) != names.end();
                              });
            // Bits are added and never taken away while the count goes on: behind an "h1" the bit
            // for "h1 ~ p" holds for all later children of that parent.
            if (fits) before.bits |= uint32_t(1) << i;
        }
    }
    return before.bits;
}

}
