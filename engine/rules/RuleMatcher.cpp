/*
 * Finds a label's declarations by building the selector keys that could match it and looking them
 * up, instead of trying the sheet's rules one by one. findElement reduces a label to what the
 * rules can tell apart and returns an Element shared by all labels alike in that; getDeclarations
 * then matches rules once for it and keeps the result. What was read of a sheet is shared between
 * matchers, while tags, ancestries and elements belong to one matcher and are compared by address.
 * A parent has to go through findElement before its children, which take their ancestry from its
 * Element.
 */
#include "engine/rules/RuleMatcher.h"

#include "engine/model/BaseLabel.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <mutex>

namespace engine {

namespace {

constexpr std::string_view headingRule = "h1._yuanchuang_";
// Hostile nesting must not make matching slow; no sensible book comes near.
constexpr size_t mostAncestors = 128;
// Own classes are paired with the classes of ancestors, so this bounds the work: 128 ancestors
// with 32 classes each against 32 own ones make 131072 keys at most for that pairing.
constexpr size_t mostNames = 32;
// Each condition is tried on every new element, so their number is limited for the whole sheet.
constexpr size_t mostConditions = 500;

// Keeps the order and the repetitions of the text. Names that no selector mentions are dropped, so
// that labels differing in those alone come out the same.
std::vector<std::string> knownNames(std::string_view text,
                                    const std::unordered_set<std::string_view>& known) {
    std::vector<std::string> names;
    for (std::string_view name : splitString(text, " "))
        if (known.contains(name) && names.size() < mostNames) names.emplace_back(name);
    return names;
}

}

// A tag with its classes: what descendants and siblings are matched against.
struct RuleMatcher::Tag {
    // Just a view, so the characters must live as long as the matcher that keeps the tag.
    std::string_view name;
    std::vector<std::string> classes;
};

// What stands above a label as far as rules name it, the nearest first. Of equal tags only the farthest
// counts, since its rules win.
struct RuleMatcher::Ancestry {
    // The direct parent stands here even if no descendant rule names it, since ">" rules need it;
    // the list below serves the "@" keys.
    const Tag* parent;
    std::vector<const Tag*> all;
};

// The pointers lead to objects that the matcher owns and makes once for equal content, so
// comparing addresses compares content.
class RuleMatcher::Element {
public:
    const Tag* tag = nullptr;
    const Ancestry* ancestry = nullptr;           // null at the top
    const Ancestry* ancestryOfChildren = nullptr; // null, like the next, until there are any
    const LongSelectors::Open* open = nullptr;
    const LongSelectors::Open* openToChildren = nullptr;
    const Tag* previousSibling = nullptr;
    std::vector<std::string> ids, attributes; // of those the conditions that it meets
    uint32_t childConditions = 0;             // likewise
    bool isBareHeading = false;
    // Null until getDeclarations first asks for them.
    CSSDeclarationMapPtr normal, alternate;

    LongSelectors::Subject subject() const {
        // A subject holds references, so a missing sibling needs an empty tag that outlives the
        // call. The subject itself must not outlive this element.
        static const Tag none{};
        const Tag& previous = previousSibling ? *previousSibling : none;
        return {tag->name, previous.name, previous.classes, tag->classes, ids, attributes, childConditions};
    }
    // The same for all labels that rules can't tell apart.
    std::string key() const {
        std::string key(isBareHeading ? "1" : "0");
        // The addresses go in as raw bytes of fixed length, so they need no separators. The
        // variable parts after them each begin with a space and a mark.
        for (const void* shared : {static_cast<const void*>(tag), static_cast<const void*>(ancestry),
                                   static_cast<const void*>(open), static_cast<const void*>(previousSibling)})
            key.append(reinterpret_cast<const char*>(&shared), sizeof shared);
        if (childConditions) key.append(" :").append(std::to_string(childConditions));
        for (const std::string& id : ids)
            key.append(" #").append(id);
        for (const std::string& attribute : attributes)
            key.append(" [").append(attribute);
        return key;
    }
};

// Looks up selector keys.
class RuleMatcher::KeyProbe {
public:
    // With alternate set, every call looks up two keys, the plain one and the same with the mark
    // in front, so the alternate style also gets the normal rules.
    KeyProbe(const RuleMatcher& matcher, bool alternate) : matcher(matcher), alternate(alternate) {}

    template <class... Parts>
    void operator()(const Parts&... parts) {
        // The string is reused from probe to probe, which spares an allocation for most keys.
        key.clear();
        (key.append(parts), ...);
        take();
        if (!alternate) return;
        key.insert(0, alternateMark);
        take();
    }

    std::vector<RankedRule> found;

private:
    void take() {
        const auto rule = matcher.index->rules.find(key);
        if (rule != matcher.index->rules.end()) found.push_back(rule->second);
    }

    const RuleMatcher& matcher;
    const bool alternate;
    std::string key;
};

// The sheet is declared before longSelectors and so is ready when that is built from it. Without a
// sheet the index stays empty and no key is found.
RuleMatcher::Index::Index(CSSStyleSheetPtr styleSheet)
    : sheet(std::move(styleSheet)), longSelectors(sheet.get()) {
    if (!sheet) return;
    for (const auto& [key, rule] : sheet->getRules()) {
        // Keys are views into the sheet and the declarations are bare pointers; both stay valid
        // because the index holds the sheet.
        rules.emplace(key, RankedRule{RuleStrength::of(key, rule), rule.declarations.get()});
        add(key);
    }
}

std::shared_ptr<const RuleMatcher::Index> RuleMatcher::indexOf(const CSSStyleSheetPtr& sheet) {
    static std::mutex mutex;
    // Weak pointers let an index go with the last matcher that uses it.
    static std::vector<std::weak_ptr<const Index>> known;
    const std::lock_guard lock(mutex);
    std::erase_if(known, [](const auto& index) { return index.expired(); });
    // Comparing addresses is enough: a living index keeps its sheet alive, so no other sheet can
    // have the same address.
    for (const auto& index : known)
        if (auto found = index.lock(); found && found->sheet == sheet) return found;
    // Built under the lock, so two threads that ask for the same sheet at once get one index.
    auto made = std::make_shared<const Index>(sheet);
    known.push_back(made);
    return made;
}

// Matching changes a LongSelectors, so each matcher works on a copy of its own. The one in the
// index must stay unused for the copies to share what was read.
RuleMatcher::RuleMatcher(const CSSStyleSheetPtr& sheet)
    : index(indexOf(sheet)), longSelectors(index->longSelectors) {}

// Defined here because the maps own tags, ancestries and elements, whose types are incomplete in
// the header.
RuleMatcher::~RuleMatcher() = default;

void RuleMatcher::Index::add(std::string_view key) {
    if (key.starts_with(alternateMark)) hasAlternateRules = true;
    if (key == headingRule) hasHeadingRule = true;
    if (key.find(firstLetterClass) != key.npos) hasFirstLetterRules = true;
    // For ".note@p" this keeps "note", for "ul@li" it keeps "ul". Tags and classes share the set;
    // a name that is both costs at most an ancestor kept for nothing.
    if (const size_t end = key.find('@'); end != key.npos) {
        std::string_view name = key.substr(0, end);
        if (name.starts_with(alternateMark)) name.remove_prefix(alternateMark.size());
        if (name.starts_with('.')) name.remove_prefix(1);
        ancestors.insert(name);
    }
    for (size_t i = 0; i < key.size(); ++i) {
        const char c = key[i];
        if (c == '+') hasSiblingRules = true;
        if (c != '.' && c != '#' && c != '[') continue;
        const std::string_view name = key.substr(i + 1);
        // In ".note@p" the class ends at the combinator, giving "note".
        const std::string_view wholeName = name.substr(0, name.find_first_of("@>+~[.#:"));
        if (c == '.') classes.insert(wholeName);
        if (c == '#') ids.insert(wholeName);
        if (c != '[' || attributes.size() == mostConditions) continue;
        // The text between the brackets must stay exactly as written, since matchRules puts it
        // back into keys.
        const std::string_view condition = name.substr(0, name.find(']'));
        attributes.try_emplace(condition, condition);
    }
}

const RuleMatcher::Tag* RuleMatcher::findTag(const BaseLabel& label) {
    std::vector<std::string> known = knownNames(label.getClass(), index->classes);
    // The key holds known classes only, so "note x" and "note" are one tag if no rule names "x". A
    // different order of classes makes another tag, which matches the same but shares less.
    std::string key(label.getTagName());
    for (const std::string& name : known)
        key.append(" ").append(name);
    std::unique_ptr<const Tag>& tag = tags[key];
    if (!tag) tag = std::make_unique<const Tag>(Tag{label.getTagName(), std::move(known)});
    return tag.get();
}

const RuleMatcher::Ancestry* RuleMatcher::ancestryBelow(const Element& parent) {
    std::vector<const Tag*> all;
    if (parent.ancestry) all = parent.ancestry->all;
    const auto isNamed = [&](std::string_view name) { return index->ancestors.contains(name); };
    const bool counts = isNamed(parent.tag->name) || std::ranges::any_of(parent.tag->classes, isNamed);
    // A tag already in the list isn't put in front again and so keeps its farthest place. Once the
    // list is full, nearer ancestors are left out.
    if (counts && std::find(all.begin(), all.end(), parent.tag) == all.end() && all.size() < mostAncestors)
        all.insert(all.begin(), parent.tag);

    // The parent goes last into the key even if it is in the list, because the same ancestors
    // under another parent answer ">" keys differently.
    std::vector<const Tag*> key = all;
    key.push_back(parent.tag);
    auto& ancestry = ancestries[key];
    if (!ancestry) ancestry = std::make_unique<const Ancestry>(Ancestry{parent.tag, std::move(all)});
    return ancestry.get();
}

RuleMatcher::Element& RuleMatcher::findElement(const BaseLabel& label, Element* parent) {
    // Without sibling rules the sibling is left out, or equal labels would needlessly become
    // different elements.
    const BaseLabel* previous = index->hasSiblingRules ? label.getPreviousSiblingTag() : nullptr;
    const Tag* previousSibling = previous ? findTag(*previous) : nullptr;
    const uint32_t childConditions = longSelectors.getChildConditions().metBy(label);
    // The quick way, before classes and conditions are read. Whatever else an element comes to
    // depend on must join this key, or a label would get the element of an earlier, different one.
    Element*& byOrigin =
        elementsByOrigin[{parent, label.getKind(), childConditions, label.getAttributes(), previousSibling}];
    if (byOrigin) return *byOrigin;

    Element element;
    element.previousSibling = previousSibling;
    element.childConditions = childConditions;
    element.tag = findTag(label);
    if (parent) {
        // Worked out at the first child and then kept for the others. ancestryOfChildren is never
        // null afterwards, so it tells for both fields whether this has been done.
        if (!parent->ancestryOfChildren) {
            parent->ancestryOfChildren = ancestryBelow(*parent);
            parent->openToChildren =
                longSelectors.openBelow(longSelectors.match(parent->subject(), parent->open), parent->open);
        }
        element.ancestry = parent->ancestryOfChildren;
        element.open = parent->openToChildren;
    }
    if (!index->ids.empty()) element.ids = knownNames(label.getId(), index->ids);
    for (const auto& [text, condition] : index->attributes)
        if (element.attributes.size() < mostNames && condition.isMetBy(*label.getAttributes()))
            element.attributes.emplace_back(text);
    element.isBareHeading = index->hasHeadingRule && label.getKind() == TagKind::H1 &&
                            label.getClass().empty() && label.getId().empty() &&
                            label.getStyleAttribute().empty();

    // The key has to be taken before the element is moved. If an equal one is known, the new one
    // is dropped and the declarations already matched are used again.
    std::unique_ptr<Element>& known = elements[element.key()];
    if (!known) known = std::make_unique<Element>(std::move(element));
    byOrigin = known.get();
    return *known;
}

const CSSDeclarationMapPtr& RuleMatcher::getDeclarations(Element& element, bool alternate) {
    // Without marked rules both styles are the same, so an alternate request uses the normal
    // result and nothing is matched twice.
    const bool marked = alternate && index->hasAlternateRules;
    CSSDeclarationMapPtr& matched = marked ? element.alternate : element.normal;
    if (!matched) matched = matchRules(element, marked);
    return matched;
}

CSSDeclarationMapPtr RuleMatcher::matchRules(const Element& element, bool alternate) {
    KeyProbe probe(*this, alternate);
    const std::string_view name = element.tag->name;
    const auto& ownClasses = element.tag->classes;
    longSelectors.addRules(longSelectors.match(element.subject(), element.open), probe.found);
    // For a p of class "note" right inside a div, the keys tried from here on include "p",
    // "div>p", ".note", "p.note" and "div>.note", and "div@p" if rules name div as an ancestor.
    probe(name);
    for (const std::string& attribute : element.attributes)
        probe("[", attribute, "]");

    const Ancestry* above = element.ancestry;
    if (above) {
        probe(above->parent->name, ">", name);
        for (const Tag* ancestor : above->all)
            probe(ancestor->name, "@", name);
    }
    if (element.previousSibling) probe(element.previousSibling->name, "+", name);
    for (const std::string& attribute : element.attributes)
        probe(name, "[", attribute, "]");

    // Covers the pairs with a class on one side or on both, such as ".a>p", "div>.b" and ".a>.b";
    // the pair of plain tags has been tried above.
    const auto probeClasses = [&](const Tag& ancestor, const char* combinator) {
        for (const std::string& theirs : ancestor.classes)
            probe(".", theirs, combinator, name);
        for (const std::string& own : ownClasses)
            probe(ancestor.name, combinator, ".", own);
        for (const std::string& theirs : ancestor.classes)
            for (const std::string& own : ownClasses)
                probe(".", theirs, combinator, ".", own);
    };
    if (above) {
        probeClasses(*above->parent, ">");
        for (const Tag* ancestor : above->all)
            probeClasses(*ancestor, "@");
    }

    const auto probeNames = [&](const std::vector<std::string>& names, const char* mark) {
        for (const std::string& own : names) {
            probe(mark, own);
            probe(name, mark, own);
            for (const std::string& attribute : element.attributes)
                probe(mark, own, "[", attribute, "]");
        }
    };
    probeNames(ownClasses, ".");
    probeNames(element.ids, "#");
    // The weakest comes first. The heading rule is added after sorting, so its place at the end
    // doesn't depend on its strength.
    std::ranges::sort(probe.found, {}, &RankedRule::strength);
    if (element.isBareHeading) probe(headingRule); // wins over all

    Rules rules;
    for (const RankedRule& rule : probe.found)
        rules.push_back(rule.declarations);
    // Elements that matched the same rules in the same order share one joined map.
    CSSDeclarationMapPtr& joined = declarations[rules];
    if (!joined) {
        CSSDeclarationMap map;
        // Goes from the strongest rule to the weakest and adds what is still missing: if ".note"
        // sets a colour and "p" a colour and a margin, the colour of ".note" and the margin of "p"
        // remain.
        for (auto rule = rules.rbegin(); rule != rules.rend(); ++rule)
            map.addMissing(**rule);
        joined = std::make_shared<const CSSDeclarationMap>(std::move(map));
    }
    return joined;
}

}
