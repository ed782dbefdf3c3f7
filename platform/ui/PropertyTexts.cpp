/*
 * Teaches QVariant to turn text into fonts, images, attributed strings, insets and two enums. The
 * converters are registered while static objects are initialised, so no other code has to call in
 * here.
 */
#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIColor.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/UIGeometry.h"
#include "platform/ui/UIImage.h"

#include <QMetaType>

// How layout files write the values of properties; QVariant::convert() then reads them.
namespace {
template <typename Enum>
Enum named(const QString& text, const QStringList& names) {
    // A name's position is its enum value, so each list must keep the order of its enum: "Center"
    // is found at 1.
    for (qsizetype i = 0; i < names.size(); i++) {
        if (names[i].compare(text, Qt::CaseInsensitive) == 0) return Enum(i);
    }
    // Other text is read as a number, so "2" means right alignment; what is no number becomes 0,
    // the first value.
    return Enum(text.toInt());
}

// "top,left,bottom,right"
UIEdgeInsets insetsFrom(const QString& text) {
    const QStringList sides = text.split(',');
    // Anything but four parts gives default insets; a part that is no number counts as 0.
    if (sides.size() != 4) return {};
    return makeInsets(sides[0].toDouble(), sides[1].toDouble(), sides[2].toDouble(), sides[3].toDouble());
}

// The constant exists just to run the lambda; its value is not read.
[[maybe_unused]] const bool registered = [] {
    QMetaType::registerConverter<QString, UIFont>(&UIFont::fontFromText);
    QMetaType::registerConverter<QString, UIImage>(&UIImage::imageNamed);
    QMetaType::registerConverter<QString, NSAttributedString>(
        [](const QString& text) { return NSAttributedString(text); });
    QMetaType::registerConverter<QString, UIEdgeInsets>(&insetsFrom);
    QMetaType::registerConverter<QString, NSTextAlignment>([](const QString& text) {
        return named<NSTextAlignment>(text, {"left", "center", "right", "justified", "natural"});
    });
    QMetaType::registerConverter<QString, NSLineBreakMode>([](const QString& text) {
        return named<NSLineBreakMode>(text, {"wordWrapping", "charWrapping", "clipping", "truncatingHead",
                                             "truncatingTail", "truncatingMiddle"});
    });
    return true;
}();
}
