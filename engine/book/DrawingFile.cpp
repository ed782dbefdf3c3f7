/*
 * Finds the pixel size of an SVG drawing from its root tag alone. The reader takes width, height
 * and viewBox there, fills in missing sides from the viewBox, and stops parsing.
 */
#include "engine/book/DrawingFile.h"

#include "engine/css/CSSParsing.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/xml/XMLReader.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Caps a side before it becomes an int.
constexpr float largestSide = 100000;

// Reads the drawing's own tag and no further.
class DrawingSizeReader : public XMLReader {
public:
    QSize size;

protected:
    void onStartTag(const char* tag, const char** attributes) override {
        if (withoutPrefix(tag) == "svg") {
            const auto pixels = [&](const char* name) { return pixelsOf(attributeValue(attributes, name)); };
            size = makeSize(pixels("width"), pixels("height"), attributeValue(attributes, "viewBox"));
        }
        // Stops after the first tag, whatever it is; a root other than svg leaves the size
        // invalid.
        interrupt();
    }

private:
    // 0 for what depends on the page.
    static float pixelsOf(const char* text) {
        if (!text) return 0;
        const CSSLength length = parseCSSLength(text);
        if (length.unit == CSSLength::Px) return length.value;
        // A bare number such as 200 counts as pixels.
        return std::string_view(text).find_first_not_of("0123456789. ") == std::string_view::npos
                   ? stringToFloat(text)
                   : 0;
    }

    static QSize makeSize(float width, float height, const char* viewBox) {
        const std::string box = viewBox ? viewBox : "";
        // Numbers may be parted by commas or by spaces; one comma decides for commas, and the
        // spaces left over are trimmed below.
        const auto numbers = splitString(box, box.find(',') == box.npos ? " " : ",");
        if (numbers.size() == 4) {
            const float boxWidth = stringToFloat(trimWhiteSpace(numbers[2]));
            const float boxHeight = stringToFloat(trimWhiteSpace(numbers[3]));
            // With a box of 200 by 100, a width of 300 alone gives a height of 150, a height of 50
            // alone a width of 100, and neither gives 200 by 100.
            if (width <= 0 && height <= 0) width = boxWidth;
            if (boxWidth > 0 && height <= 0) height = width * boxHeight / boxWidth;
            if (boxHeight > 0 && width <= 0) width = height * boxWidth / boxHeight;
        }
        const auto whole = [](float side) {
            // Rounds up, so that a side of 0.4 still gets a pixel.
            return side > 0 ? static_cast<int>(std::ceil(std::min(side, largestSide))) : 0;
        };
        return {whole(width), whole(height)};
    }
};

}

bool isDrawingFile(std::string_view path) { return toLowerCase(path).ends_with(".svg"); }

QSize drawingSizeOf(std::string_view bytes) {
    if (bytes.empty()) return {};
    DrawingSizeReader reader;
    reader.parseBuffer(bytes);
    return reader.size;
}

}
