#pragma once

#include "engine/css/CSSStyle.h"
#include "engine/css/CSSStyleSheet.h"

#include <memory>
#include <string>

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
    const CSSStyleSheetPtr& getStyleSheet() const;
    // What the url()s of style attributes are relative to.
    void setBasePath(std::string path);

    // Sets the label's normal and alternate style. The label must stand in its place below a styled parent.
    // A private copy may be changed afterwards without touching other labels.
    void computeLabelStyles(BaseLabel& label, PageStyle& pageStyle, bool keepPixelUnits, bool privateCopy);

    // Resolves all font sizes again, for a changed page.
    void restyle(PageStyle& pageStyle);

private:
    struct Data;
    std::unique_ptr<Data> data;
};

}
