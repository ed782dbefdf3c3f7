/*
 * Matches labels against the selectors of a sheet that need more than a look-up of one or two
 * plain names. The constructor cuts them into parts and joins those with equal beginnings into a
 * tree, held in the index. Going down the document, match finds the parts a label fits among those
 * open at its place, openBelow derives from them what is open for its children, and addRules
 * collects the rules of the parts that end a selector. Both of the latter need the places match
 * returned for that label. One budget of work covers all calls of match.
 */
#include "engine/rules/LongSelectors.h"

#include <algorithm>
#include <iterator>

namespace engine {

namespace {

// A hostile sheet must not make matching slow; no sensible one comes near.
constexpr size_t mostParts = 200'000;
constexpr double mostTries = 1e8; // of parts with labels
// Charged in match on top of one try for each part listed under a name: 50 listed parts of which 3
// fit cost 50 + 3 * 20 = 110.
constexpr double costOfMatch = 20;
// With 200,000 parts a set takes 3,125 words, so about 3,840 different sets fit.
constexpr size_t mostKept = 12'000'000; // in words of what is open: some 100 MB

// Where the next combinator stands, or the selector ends. Brackets may hold the same characters.
size_t findCombinator(std::string_view key, size_t from) {
    for (size_t place = from; place < key.size(); ++place) {
        // In "p[title=a>b]@i" this jumps over the '>' and the search ends at the '@'. An unclosed
        // bracket leads to the last character, so that the index stays within the key.
        if (key[place] == '[') place = std::min(key.find(']', place), key.size() - 1);
        if (std::string_view("@>+~").find(key[place]) != std::string_view::npos) return place;
    }
    return key.size();
}

// Most keys are short, and every document goes through all of its sheet's.
bool isShort(std::string_view key) {
    // True for at most one mark: "p.a" and "p@i" are short, "p.a@i" is not.
    if (key.find_first_of("[:*~") != key.npos) return false;
    const size_t first = key.find_first_of("@>+.#");
    return first == key.npos || key.find_first_of("@>+.#", first + 1) == key.npos;
}

// Place 70 is bit 6 of word 1. The vector must be long enough already.
void setBit(std::vector<uint64_t>& bits, size_t place) { bits[place / 64] |= uint64_t(1) << place % 64; }

template <class Names>
bool containsAll(const std::vector<std::string>& names, const Names& wanted) {
    return std::all_of(wanted.begin(), wanted.end(), [&](std::string_view name) {
        return std::find(names.begin(), names.end(), name) != names.end();
    });
}

}

struct LongSelectors::Selector {
    std::vector<Part> parts;

    bool read(std::string_view key, ChildConditions& childConditions);
    bool hasKey() const;

private:
    static bool readPart(std::string_view text, Part& part, ChildConditions& childConditions);
    static bool hasOnlyNames(const Part& part) {
        return part.attributes.empty() && !part.isAny && !part.childConditions;
    }
    static bool isBareTag(const Part& part) {
        return hasOnlyNames(part) && part.classes.empty() && part.ids.empty();
    }
    static bool isOneName(const Part& part) {
        return hasOnlyNames(part) && part.ids.empty() &&
               part.classes.size() + (part.tag.empty() ? 0 : 1) == 1;
    }
};

bool LongSelectors::Selector::readPart(std::string_view text, Part& part, ChildConditions& childConditions) {
    constexpr std::string_view marks = ".#[";
    const auto isName = [](std::string_view name) {
        return !name.empty() && name.find_first_of("]:*~()\\") == name.npos;
    };
    if (text.empty()) return false;
    const size_t behindBrackets = text.rfind(']') + 1; // 0 without any
    // A colon within brackets belongs to an attribute, so the search starts behind the last one.
    const size_t colon = std::min(text.find(':', behindBrackets), text.size());
    const std::optional<uint32_t> conditions = childConditions.read(text.substr(colon));
    if (!conditions) return false;
    part.childConditions = *conditions;
    text = text.substr(0, colon);
    part.isAny = text.starts_with('*');
    if (part.isAny) text.remove_prefix(1);
    size_t end = std::min(text.find_first_of(marks), text.size());
    part.tag = text.substr(0, end);
    if (end > 0 && !isName(part.tag)) return false;
    while (end < text.size()) {
        const size_t start = end + 1;
        if (text[end] == '[') {
            const size_t close = text.find(']', start);
            if (close == text.npos) return false;
            // Kept as it is written, and fits compares it as a whole, so a subject has to list its
            // attributes in the same spelling.
            part.attributes.push_back(text.substr(start, close - start));
            end = close + 1;
            if (end < text.size() && marks.find(text[end]) == marks.npos) return false;
            continue;
        }
        auto& names = text[end] == '.' ? part.classes : part.ids;
        end = std::min(text.find_first_of(marks, start), text.size());
        names.push_back(text.substr(start, end - start));
        if (!isName(names.back())) return false;
    }
    return true;
}

// False for what no label can match.
bool LongSelectors::Selector::read(std::string_view key, ChildConditions& childConditions) {
    char combinator = 0;
    // Start may equal the size: a key that is empty or ends in a combinator then yields an empty
    // part, which readPart refuses.
    for (size_t start = 0; start <= key.size();) {
        const size_t end = findCombinator(key, start);
        Part part;
        if (!readPart(key.substr(start, end - start), part, childConditions)) return false;
        part.path = key.substr(0, end);
        part.combinator = combinator;
        // The label before is folded into this part, which takes over its combinator: "div>p.a+i"
        // becomes "div" and, below it by '>', an "i" with the previous tag "p" and class "a". A
        // chain such as "a+b+c" is refused.
        if (combinator == '+' || combinator == '~') {
            // Of a label before this one only tag and classes are known, and both have the same ancestors.
            Part& previous = parts.back();
            if (!hasOnlyNames(previous) || !previous.ids.empty() || previous.hasPrevious()) return false;
            if (combinator == '~') {
                part.earlierSibling = childConditions.addEarlierSibling(previous.tag, previous.classes);
                if (!part.earlierSibling) return false;
                part.childConditions |= part.earlierSibling;
            } else {
                part.previousSibling = previous.tag;
                part.classesOfPrevious = std::move(previous.classes);
            }
            part.combinator = previous.combinator;
            parts.pop_back();
        }
        parts.push_back(std::move(part));
        combinator = end < key.size() ? key[end] : 0;
        start = end + 1;
    }
    return true;
}

// True for the shapes that the constructor leaves out of the index. "p.a" and "p[x]" are among
// them; "p.a.b", "p.a[x]" and "p.a@i" are not and get indexed.
bool LongSelectors::Selector::hasKey() const {
    const Part& last = parts.back();
    if (last.hasPrevious()) return parts.size() == 1 && isBareTag(last) && last.classesOfPrevious.empty();
    const size_t names = last.classes.size() + last.ids.size();
    if (parts.size() == 1 && last.attributes.size() == 1 && !last.isAny && !last.childConditions)
        return names + (last.tag.empty() ? 0 : 1) <= 1;
    if (parts.size() == 1) return hasOnlyNames(last) && names <= 1;
    return parts.size() == 2 && isOneName(parts.front()) && isOneName(last);
}

LongSelectors::LongSelectors(const CSSStyleSheet* sheet) : work(mostTries) {
    const auto read = std::make_shared<Index>();
    // Set before the return below, so that match finds an empty index when there is no sheet.
    index = read;
    if (!sheet) return;
    auto& [parts, placesByName, descendants] = *read;
    std::vector<Selector> selectors;
    for (const auto& [key, rule] : sheet->getRules()) {
        Selector selector;
        if (isShort(key) || !selector.read(key, childConditions) || selector.hasKey()) continue;
        // Only the last part gets the rule. It holds a bare pointer to the declarations, which the
        // sheet must keep alive.
        selector.parts.back().rule = {RuleStrength::of(key, rule), rule.declarations.get()};
        selectors.push_back(std::move(selector));
    }
    // Selectors that begin alike share their first parts.
    std::unordered_map<std::string_view, uint32_t> places;
    for (Selector& selector : selectors) {
        // Counts all parts of the selector, shared or not, so none is stored by half. The
        // selectors after it are dropped too.
        if (parts.size() + selector.parts.size() > mostParts) break;
        uint32_t previous = 0;
        for (Part& part : selector.parts) {
            const auto place = uint32_t(parts.size());
            // The first part with a path is the one stored, along with its rule, so a key has to
            // come before those that extend it.
            const auto [known, isNew] = places.try_emplace(part.path, place);
            if (isNew) {
                if (part.combinator) parts[previous].next.push_back(place);
                descendants.resize(place / 64 + 1);
                // Marks the parts that may match at any depth. Those behind a '>' stay unmarked
                // and are open for direct children only.
                if (part.combinator == '@') setBit(descendants, place);
                // One name is enough to find a part, as a label that fits must have it: an id if
                // there is one, else a class, else the tag. "*" and "[x]" are filed under the
                // empty name.
                const auto& names = part.ids.empty() ? part.classes : part.ids;
                placesByName[names.empty() ? part.tag : names.front()].push_back(place);
                parts.push_back(std::move(part));
            }
            previous = known->second;
        }
    }
}

bool LongSelectors::fits(const Part& part, const Subject& subject) {
    return (part.tag.empty() || part.tag == subject.tag) &&
           (part.previousSibling.empty() || part.previousSibling == subject.previousSibling) &&
           (part.childConditions & ~subject.childConditions) == 0 &&
           containsAll(subject.classesOfPrevious, part.classesOfPrevious) &&
           containsAll(subject.classes, part.classes) && containsAll(subject.ids, part.ids) &&
           containsAll(subject.attributes, part.attributes);
}

LongSelectors::Places LongSelectors::match(const Subject& subject, const Open* open) {
    const auto& parts = index->parts; // clang 14 takes no bindings into its functions
    const auto& placesByName = index->placesByName;
    const auto isOpen = [&](uint32_t place) {
        // First parts have no combinator and are open everywhere. Without a set, they alone can
        // match.
        return !parts[place].combinator || (open && (*open)[place / 64] >> place % 64 & 1);
    };
    Places matched;
    const auto tryName = [&](std::string_view name) {
        const auto named = placesByName.find(name);
        if (named == placesByName.end() || !work.trySpend(static_cast<double>(named->second.size()))) return;
        std::copy_if(named->second.begin(), named->second.end(), std::back_inserter(matched),
                     [&](uint32_t place) { return isOpen(place) && fits(parts[place], subject); });
    };
    if (parts.empty()) return matched;
    tryName({}); // the parts that name none
    tryName(subject.tag);
    std::for_each(subject.classes.begin(), subject.classes.end(), tryName);
    std::for_each(subject.ids.begin(), subject.ids.end(), tryName);
    std::sort(matched.begin(), matched.end());
    // A name that the subject has twice brings the same places twice.
    matched.erase(std::unique(matched.begin(), matched.end()), matched.end());
    // Without the work for them all matches go, so this label neither gets these rules nor opens
    // parts below.
    if (!work.trySpend(costOfMatch * static_cast<double>(matched.size()))) matched.clear();
    return matched;
}

// For ".a.b@p>i", a label with both classes opens "p" at every depth below it. A matching "p"
// opens "i" for its children; one level further down the mask clears "i" again but keeps "p".
// Null, also returned once too much is kept, leaves just the first parts to match below.
const LongSelectors::Open* LongSelectors::openBelow(const Places& matched, const Open* open) {
    const auto& [parts, placesByName, descendants] = *index;
    if (parts.empty() || known.size() * descendants.size() > mostKept) return nullptr;
    Open below(descendants.size());
    for (size_t i = 0; open && i < below.size(); ++i)
        below[i] = (*open)[i] & descendants[i];
    for (uint32_t place : matched)
        for (uint32_t next : parts[place].next)
            setBit(below, next);
    // Equal sets are stored once, so labels with the same parts open below them get the same
    // pointer.
    return &*known.insert(std::move(below)).first;
}

void LongSelectors::addRules(const Places& matched, std::vector<RankedRule>& rules) const {
    // Parts that only lead to others have no declarations. Rules are appended by place, not by
    // strength, so ranking them is left to the caller.
    for (uint32_t place : matched)
        if (const Part& part = index->parts[place]; part.rule.declarations) rules.push_back(part.rule);
}

}
