#pragma once

#include "engine/css/CSSStyleSheet.h"
#include "engine/model/TagAttributes.h"
#include "engine/model/TagKind.h"
#include "engine/rules/AttributeCondition.h"
#include "engine/rules/LongSelectors.h"
#include "engine/rules/RuleStrength.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace engine {

class BaseLabel;

// Finds the rules of one sheet that apply to a label. Labels that no rule can tell apart are one Element, and
// rules are looked up once for each.
class RuleMatcher {
public:
    class Element;

    explicit RuleMatcher(const CSSStyleSheetPtr& sheet);
    ~RuleMatcher();

    // The parent is null for a label that stands at the top.
    Element& findElement(const BaseLabel& label, Element* parent);

    // The alternate declarations are laid over by the rules that are marked for them.
    const CSSDeclarationMapPtr& getDeclarations(Element& element, bool alternate);

    bool asksForLastChild() const { return longSelectors.getChildConditions().askForLast(); }
    bool asksForFirstLetter() const { return index->hasFirstLetterRules; }

private:
    struct Tag;
    struct Ancestry;
    class KeyProbe;
    using Names = std::unordered_set<std::string_view>;
    using Rules = std::vector<const CSSDeclarationMap*>;

    // What the sheet's selectors name; other classes, ids and attributes make no difference. Read once for
    // all documents that use the sheet at a time.
    struct Index {
        explicit Index(CSSStyleSheetPtr sheet);
        void add(std::string_view key);

        const CSSStyleSheetPtr sheet;
        std::unordered_map<std::string_view, RankedRule> rules;
        const LongSelectors longSelectors; // unused
        Names classes, ids;
        Names ancestors; // tags and classes that rules name for what stands inside them
        std::map<std::string_view, AttributeCondition> attributes; // by their text
        bool hasSiblingRules = false;
        bool hasAlternateRules = false;
        bool hasHeadingRule = false;
        bool hasFirstLetterRules = false;
    };
    static std::shared_ptr<const Index> indexOf(const CSSStyleSheetPtr& sheet);

    const Tag* findTag(const BaseLabel& label);
    const Ancestry* ancestryBelow(const Element& parent);
    CSSDeclarationMapPtr matchRules(const Element& element, bool alternate);

    const std::shared_ptr<const Index> index;
    LongSelectors longSelectors;
    std::unordered_map<std::string, std::unique_ptr<const Tag>> tags;
    std::map<std::vector<const Tag*>, std::unique_ptr<const Ancestry>> ancestries;
    std::unordered_map<std::string, std::unique_ptr<Element>> elements;
    // By all that an element follows from: most tags say the same as an earlier one in the same place.
    using Origin = std::tuple<const Element*, TagKind, uint32_t, SharedAttributes, const Tag*>;
    std::map<Origin, Element*> elementsByOrigin;
    std::map<Rules, CSSDeclarationMapPtr> declarations;
};

}
