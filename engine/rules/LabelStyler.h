#pragma once

#include "engine/css/CSSStyle.h"
#include "engine/css/CSSStyleSheet.h"
#include "engine/model/TagAttributes.h"
#include "engine/rules/RuleMatcher.h"

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class BaseLabel;
class PageStyle;

// Gives the labels of one document their styles and owns them. Rules are matched once for all labels that
// the sheet can't tell apart, and labels that declare and inherit the same share one style.
class LabelStyler {
public:
    LabelStyler();
    ~LabelStyler();

    // The sheet for the labels that are styled from now on.
    void setStyleSheet(CSSStyleSheetPtr sheet);
    const CSSStyleSheetPtr& getStyleSheet() const { return sheet; }
    // The "html" tag has no label among the others. Holds from the next sheet on.
    void setRootTag(SharedAttributes attributes) { rootAttributes = std::move(attributes); }
    // What the url()s of style attributes are relative to.
    void setBasePath(std::string path) { basePath = std::move(path); }
    void setFixedPageSize(float width, float height) {
        fixedPage.width = width;
        fixedPage.height = height;
    }

    // Sets the label's normal and alternate style. The label must stand in its place below a styled parent.
    // A private copy may be changed afterwards without touching other labels.
    void computeLabelStyles(BaseLabel& label, PageStyle& pageStyle, bool keepPixelUnits, bool privateCopy);

    // At the end of a label, once its last children are known: those for which other rules hold now. Their
    // styles and those of all in them are to be computed again.
    std::vector<BaseLabel*> findChildrenToRestyle(const BaseLabel& parent);

    // Takes the paint for it from a sheet that came when the label was open already.
    void repaint(BaseLabel& label);

    // Whether the first letters of texts have rules of their own anywhere, and in the label that is open.
    bool asksForFirstLetter() const;
    bool hasFirstLetterRules(const BaseLabel& parent);
    static const SharedAttributes& firstLetterAttributes();

    // Whether styles place boxes at a height of the page, where it flows. All of them can go back to the
    // text, a block each.
    bool hasBoxesOnPage() const;
    void returnBoxesToFlow();

    // Resolves all font sizes again, for a changed page.
    void restyle(PageStyle& pageStyle);

private:
    struct OpenLabel;
    struct StyleSource;

    OpenLabel& open(const BaseLabel& label);
    OpenLabel& goBackTo(const BaseLabel& label);
    OpenLabel& push(const BaseLabel& label);
    void leavePicture(const BaseLabel& picture);
    const CSSDeclarationMapPtr& parseInline(const std::string& styleAttribute);
    CSSDeclarationMapPtr findHints(const BaseLabel& label, bool isDrawn);
    CSSDeclarationMapPtr findLinkRule(const BaseLabel& label) const;
    static bool isTurned(const StyleSource& source);
    CSSStyle* findStyle(const StyleSource& source, PageStyle& pageStyle);
    const CSSStyle* findRootStyle(PageStyle& pageStyle, bool keepPixelUnits);
    CSSStyle* addStyle(CSSStyle style);

    CSSStyleSheetPtr sheet;
    std::string basePath;
    std::map<CSSStyleSheetPtr, std::unique_ptr<RuleMatcher>> matchers;
    RuleMatcher* matcher = nullptr; // the sheet's
    SharedAttributes rootAttributes = TagAttributes::withTagName("html");
    RuleMatcher::Element* root = nullptr; // likewise
    std::vector<OpenLabel> openLabels;    // the last styled label and its ancestors
    std::unordered_map<std::string, CSSDeclarationMapPtr> inlineStyles;
    std::map<StyleSource, CSSStyle*> sharedStyles;
    std::vector<std::unique_ptr<CSSStyle>> styles;
    FixedPage fixedPage;
    float rootScale = 1; // what a font size of 1rem is, in parts of the reader's
    static constexpr float usualLine = 1.2f;
    float rootLine = usualLine; // of the "html" tag, in parts of its font size
};

}
