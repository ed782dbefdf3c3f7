/*
 * Builds page styles: a new one takes its size from the main screen, a changed copy starts from
 * the properties of another. The description joins sizes, margins, spacing and font into one text
 * to compare styles by; colours and fontSize don't enter it.
 */
#include "app/Services/OpenBooks/Kernel/ZQPageStyle.h"

#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "platform/ui/UIScreen.h"

#include <QFileInfo>
#include <QMetaProperty>

namespace {

// Writes the shortest digits that read back as the same number, so lengths that differ give texts
// that differ: 0.5 and 2 become {0.5, 2}.
QString braced(std::initializer_list<double> numbers) {
    QStringList texts;
    for (double number : numbers)
        texts << QString::number(number, 'g', QLocale::FloatingPointShortest);
    return '{' + texts.join(", ") + '}';
}

}

ZQPageStyle::ZQPageStyle() {
    screenSize = pixelSizeFromPoints(UIScreen::mainScreen().bounds().size());
    margine =
        makeInsets(pixelsFromPoints(40), pixelsFromPoints(20), pixelsFromPoints(40), pixelsFromPoints(20));
    // Needs both values above, so the order matters.
    pageSize = screenSize.shrunkBy(margine);
    fontSize = 18;
    numberOfCharsOneLine = 20;
}

Ref<ZQPageStyle> ZQPageStyle::pageStyleUsingBlock(const std::function<void(ZQPageStyle&)>& block) {
    const auto style = make<ZQPageStyle>();
    if (block) block(*style);
    return style;
}

Ref<ZQPageStyle> ZQPageStyle::changedCopy(const std::function<void(ZQPageStyle&)>& change) const {
    return pageStyleUsingBlock([&](ZQPageStyle& copy) {
        // Starts past the inherited properties and copies this class's own.
        for (int i = staticMetaObject.propertyOffset(); i < staticMetaObject.propertyCount(); ++i)
            staticMetaObject.property(i).write(&copy, staticMetaObject.property(i).read(this));
        change(copy);
    });
}

QString ZQPageStyle::description() const {
    return QStringList{
        braced({screenSize.width(), screenSize.height()}),
        braced({pageSize.width(), pageSize.height()}),
        QString::number(numberOfCharsOneLine),
        braced({margine.top(), margine.left(), margine.bottom(), margine.right()}),
        QString::number(verticalSpaceFactor, 'f', 6),
        fontFilePath.isEmpty() ? "(null)" : QFileInfo(fontFilePath).fileName(),
    }
        .join('-');
}

#include "moc_ZQPageStyle.cpp"
