#pragma once

#include "platform/core/Object.h"
#include "platform/ui/UIGeometry.h"

#include <QColor>

#include <functional>

// How pages are laid out. Lengths are in pixels. After a change, ask the kernel to take it over
// (syncPageStyleSettingToKernel).
class ZQPageStyle : public Object {
    Q_OBJECT
    FIELD(QSizeF, screenSize)
    FIELD(QSizeF, pageSize)          // without the margins
    FIELD(int, numberOfCharsOneLine) // what the size of the type follows from
    FIELD(int, defaultNumberOfCharsOneLine)
    FIELD(UIEdgeInsets, margine)
    FIELD(double, verticalSpaceFactor)
    FIELD(double, fontSize)
    FIELD(QColor, foregroundColor)
    FIELD(QColor, backgroundColor)
    FIELD(QString, fontFilePath)
public:
    ZQPageStyle(); // fills the screen
    static Ref<ZQPageStyle> pageStyleUsingBlock(const std::function<void(ZQPageStyle&)>& block);
    Ref<ZQPageStyle> changedCopy(const std::function<void(ZQPageStyle&)>& change) const;

    // Styles with the same description lay a book out to the same pages.
    QString description() const;
};
