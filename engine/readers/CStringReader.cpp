/*
 * Builds the smallest document for a plain string: a body label at the root with one style, 0.8 em
 * and no indent, the elements of the text, and one text label over them.
 */
#include "engine/readers/CStringReader.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Unicode.h"

namespace engine {

int CStringReader::openText(std::u16string_view text) {
    CSSDeclarationMap declarations;
    declarations.set(CSSPropertyId::FontSize, CSSFontSize{CSSLength::Em, 0.8f, CSSFontSize::Length});
    declarations.set(CSSPropertyId::TextIndent, CSSLength());
    auto style = std::make_unique<CSSStyle>();
    style->applyDeclarations(declarations);
    style->computeFontSize(getPageStyle());

    BaseLabel* root = addLabel(std::make_unique<BaseLabel>(TagKind::Body, 0, -1));
    CSSStyle* added = addStyle(std::move(style));
    root->setStyle(added);
    root->setAlternateStyle(added);
    labels.push_back(root);
    // decodeUtf16Char moves position itself, by two units for a surrogate pair.
    for (size_t position = 0; position < text.size();)
        addText(decodeUtf16Char(text, position), root);

    // Known only now that the text's elements are there.
    root->setEndIndex(int(elements.size()) - 1);
    root->addChild(addLabel(std::make_unique<BaseLabel>(TagKind::LabelText, 0, root->getEndIndex())));
    return Opened;
}

}
