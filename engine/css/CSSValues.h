#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace engine {

struct CSSLength {
    // The last four are of the page and its root: a style turns them into others when it takes them.
    enum Unit : int32_t { Em, Px, Pt, Percent, Auto, Rem, RootLine, PageWidth, PageHeight };

    int32_t unit = Em;
    float value = 0;
    float pixels = 0; // to add

    // In pixels: far beyond any page, and small enough to add up and to stay exact to a pixel.
    static constexpr float longest = 100000;

    // In pixels, where em is the type's size and base what percentages are of; 0 for "auto".
    float resolve(float em, float base) const {
        return std::clamp(resolveUnbounded(em, base), -longest, longest);
    }
    float resolveUnbounded(float em, float base) const {
        switch (unit) {
        case Em:
        case Rem:
            return em * value + pixels;
        case Px:
        case Pt:
            return value + pixels;
        case Percent:
            return base * value / 100 + pixels;
        default:
            return 0;
        }
    }

    bool operator==(const CSSLength&) const = default;
};

// The codes behind the keywords of each property. 0 is what holds when nothing was declared.
namespace TextAlign {
enum : int32_t { Unset, Left, Right, Center, Justify };
}
namespace VerticalAlign {
enum : int32_t { Baseline, Super, Sub, Top, Middle, Bottom, ByLength };
}
namespace FontVariant {
enum : int32_t { Normal, SmallCapitals, AllSmallCapitals };
}
namespace TextTransform {
enum : int32_t { None, Uppercase, Lowercase, Capitalize };
}

namespace TextDecoration {
enum : int32_t { None, Overline, Underline, LineThrough, Blink, WavyUnderline };
}
namespace EmphasisPosition {
enum : int32_t { OfLanguage, Over, Under };
}
namespace WhiteSpace {
enum : int32_t { Normal, Pre, NoWrap };
}
namespace WritingMode {
enum : int32_t { Horizontal, Vertical };
}
namespace CSSFloat {
enum : int32_t { None, Left, Right };
}
namespace CSSClear {
enum : int32_t { None, Left, Right, Both };
}
namespace CSSPosition {
enum : int32_t { Unset, Relative, Absolute, Fixed, Static };
}
namespace PageBreak {
enum : int32_t { Unset, Always, Avoid };
}
namespace CSSOverflow {
enum : int32_t { Unset, Visible, Hidden, Scroll, Auto };
}
namespace CSSDisplay {
enum : int32_t { Unset, None, Block, Inline, InlineBlock, Table, Flex, FlowRoot };
}
namespace CSSQuotes {
enum : int32_t { OfLanguage, None };
}
namespace CSSVisibility {
enum : int32_t { Visible, Hidden };
}
namespace BorderStyle {
enum : int32_t { None, Dotted, Dashed, Solid, Double };
}
namespace CSSPaint {
enum : int32_t { None = -1, OfText = -2 }; // any other is a colour
}
namespace FillRule {
enum : int32_t { Winding, EvenOdd };
}
namespace LineCap {
enum : int32_t { Flat, Square, Round };
}
namespace LineJoin {
enum : int32_t { Miter, Bevel, Round };
}
namespace ListStylePosition {
enum : int32_t { Outside, Inside, Inherit };
}
namespace ListStyleType {
enum : int32_t {
    Unset,
    None,
    Disc,
    Circle,
    Square,
    Decimal,
    DecimalLeadingZero,
    LowerRoman,
    UpperRoman,
    LowerAlpha,
    UpperAlpha,
    LowerGreek,
    LowerLatin,
    UpperLatin,
    Hebrew,
    Armenian,
    Georgian,
    CjkIdeographic,
    Hiragana,
    Katakana,
    HiraganaIroha,
    KatakanaIroha
};
}
namespace BackgroundRepeat {
enum : int32_t { Unset, RepeatX, RepeatY, Repeat, NoRepeat };
}
namespace ImageCut {
enum : int32_t { None, Start, End, Both }; // start is the top or the left
}
namespace AlignInPage {
enum : int32_t { Unset, Top, Middle, Bottom };
}
namespace TimingFunction {
enum : int32_t { Linear, Ease, EaseIn, EaseOut, EaseInOut, CubicBezier };
}

struct CSSFontSize {
    // Absolute sizes are parts of the reader's type size, those of the root parts of the "html" tag's, others
    // of the parent's.
    enum Kind : int32_t { Unset, Absolute, Relative, Length, OfRoot };

    int32_t unit = CSSLength::Em;
    float value = 1;
    int32_t kind = Length;

    bool operator==(const CSSFontSize&) const = default;
};

struct CSSBackgroundSize {
    enum Type : int32_t { None, Cover, Contain, Lengths };

    int32_t type = None;
    CSSLength width, height;

    bool operator==(const CSSBackgroundSize&) const = default;
};

struct CSSBackgroundPosition {
    enum Type : int32_t { None, Keywords, Lengths };
    enum Keyword : int32_t { Center = 1, Left, Right, Top, Bottom };

    int32_t type = None;
    int32_t xKeyword = Center;
    int32_t yKeyword = Center;
    CSSLength x, y;

    bool operator==(const CSSBackgroundPosition&) const = default;
};

struct CSSShadow {
    bool present = false;
    CSSLength offsetX, offsetY, blur;
    int32_t color = 0;
    CSSLength spread;
    bool inset = false;

    bool operator==(const CSSShadow&) const = default;
};

// Colours that go over into each other along a line.
struct CSSGradient {
    struct Stop {
        int32_t color = 0;
        float place = 0; // from 0 to 1

        bool operator==(const Stop&) const = default;
    };
    float angle = 180;       // in degrees; 0 leads upwards, 90 to the right
    std::vector<Stop> stops; // none, or two and more

    bool operator==(const CSSGradient&) const = default;
};

struct CSSClip {
    enum Kind : int32_t { None, Rect, Circle };

    int32_t kind = None;
    std::array<CSSLength, 4>
        values; // a rectangle's insets from the top clockwise; a circle's centre and radius

    bool operator==(const CSSClip&) const = default;
};

struct CSSTimingFunction {
    int32_t code = TimingFunction::Ease;
    std::array<float, 4> bezierPoints{}; // x1, y1, x2, y2

    bool operator==(const CSSTimingFunction&) const = default;
};

struct CSSTransformFunction {
    enum Kind : int32_t {
        None,
        Matrix,
        Translate,
        TranslateX,
        TranslateY,
        Scale,
        ScaleX,
        ScaleY,
        Rotate,
        Skew,
        SkewX,
        SkewY
    };

    int32_t kind = None;
    CSSLength translateX, translateY;
    float scaleX = 1, scaleY = 1;
    float rotate = 0, skewX = 0, skewY = 0; // degrees
    std::array<float, 6> matrix{};

    bool operator==(const CSSTransformFunction&) const = default;
};

struct CSSTransformOrigin {
    CSSLength x{CSSLength::Percent, 50}, y{CSSLength::Percent, 50};

    bool operator==(const CSSTransformOrigin&) const = default;
};

// One parsed value; which kind it holds follows from the property. Colours and keyword codes are numbers.
using CSSPropertyValue =
    std::variant<int32_t, float, CSSLength, CSSFontSize, std::string, std::vector<std::string>,
                 std::vector<float>, std::vector<CSSShadow>, CSSBackgroundSize, CSSBackgroundPosition,
                 CSSGradient, CSSShadow, CSSClip, CSSTimingFunction, std::vector<CSSTransformFunction>,
                 CSSTransformOrigin>;

// Values never change once they are parsed, so sheets, matches and styles share them.
using CSSPropertyValuePtr = std::shared_ptr<const CSSPropertyValue>;

}
