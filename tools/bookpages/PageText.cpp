/*
 * Gathers the text of a laid-out page: its lines give ranges of element indexes, and the reader
 * holds the elements.
 */
#include "PageText.h"

#include "engine/layout/CGalleryPage.h"
#include "engine/model/TextElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Unicode.h"

using namespace engine;

std::string textOfPage(const BasePage& page, const BaseReader& reader) {
    std::string text;
    for (const auto& line : page.getLines()) {
        // The end index belongs to the line.
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); i++) {
            const BaseElement* element = reader.getElement(i);
            if (element && element->followsSpace()) text += ' ';
            if (element && element->isText()) appendUtf8(getCharacter(*element), text);
        }
        // Lines that merely wrap get no break, which keeps a paragraph on one line.
        if (line->getEndReason() == LineEnd::LastOfRun) text += '\n';
    }
    for (const auto& subPage : page.getSubPages())
        text += textOfPage(*subPage, reader);
    return text;
}
