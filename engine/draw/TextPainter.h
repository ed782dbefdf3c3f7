#pragma once

#include "engine/draw/PageCanvas.h"
#include "engine/fonts/Font.h"
#include "engine/model/LetterCase.h"
#include "engine/text/JoinedCharacters.h"

#include <string>
#include <string_view>

namespace engine {

class BaseElement;
class CSSStyle;
class CSVGLabel;
class PageLine;
struct GlyphImage;
struct PageNode;

// Paints characters with their shadows and outlines, and the lines under, through and over them.
class TextPainter {
public:
    explicit TextPainter(PageCanvas& canvas);

    void drawElement(int index, const Rect& place, bool runsLeft = false);
    // In a line of another scale, or in a drawing.
    void drawZoomed(int index, const Rect& place, const PageLine& line);
    // For the page as HTML.
    void describe(const BaseElement& element, const Rect& place, int index);
    // Of a list item.
    void drawMarker(const BaseElement& element, const Rect& place);
    // The hyphen behind a word that goes on in the next line.
    void drawHyphen(const BaseElement& lastElement, const Rect& place);
    void drawDecorations(const PageNode& node);
    // What is written in a field. Three dots end what is too long for it.
    void drawFieldText(const BaseLabel& field, std::string_view text, const Rect& rect);
    // In place of a picture.
    void drawAltText(const BaseLabel& picture, std::string_view text, const Rect& rect);
    // Of the text in the label.
    uint32_t colourOf(const BaseLabel& label);

private:
    // The text of a drawing, in the drawing's own units.
    struct DrawnText {
        const BaseLabel* run = nullptr;
        const CSVGLabel* drawing = nullptr; // null where it isn't on the page
        TransformMatrix toPage, fromPage;
        Rect bounds;
    };

    JoinedCharacters findJoined(int index) const;
    bool drawAsShape(int index, const Rect& place, const PageLine& line);
    DrawnText findDrawnText(const BaseLabel& run) const;
    void drawElement(const BaseElement& element, ShownLetter letter, const Rect& place);
    void drawQuoted(const BaseElement& element, ShownLetter letter, const Rect& place);
    void drawEmphasis(const BaseLabel& label, char32_t letter, const Rect& place);
    void drawCharacter(char32_t character, Point baseline);
    void drawGlyph(char32_t character, const Font& shown, Point baseline);
    const GlyphImage& addGlyph(char32_t character, const Font& shown);
    std::u32string findNewCharacters() const;
    char32_t shownForm(char32_t character) const;
    char32_t findArabicLetter(int index) const;
    ShownLetter shownLetter(const BaseElement& element, int index) const;
    void takeStyle(const BaseLabel& label, bool western);
    float takeAdvance(const BaseLabel& label, char32_t character);
    void drawShadowAndOutline(char32_t character, const Font& shown, Point baseline);
    void drawDecorationRun(const BaseElement& first, const Rect& run, bool startsLine);

    PageCanvas& canvas;
    const bool isTraditional;
    // Of the text drawn last; mostly the next character has the same.
    const BaseLabel* styledLabel = nullptr;
    const CSSStyle* style = nullptr;
    bool western = false;
    Font font;
    float size = 0;
    uint32_t colour = 0;
    bool night = false, isInverted = false;
    bool isInDrawing = false;
    DrawnText drawnText; // the last one with a gradient
    bool hasShadowOrOutline = false;
    // Those drawn last: the elements behind the first show nothing of their own.
    int joinedStart = 0, joinedEnd = 0;
};

}
