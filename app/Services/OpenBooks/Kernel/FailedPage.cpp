/*
 * Paints three centred lines over a page image: what can't be shown, why, and the advice to turn
 * the page; a null image is left alone.
 */
#include "app/Services/OpenBooks/Kernel/FailedPage.h"

#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIFont.h"

#include <QPainter>

void drawFailureNotice(QImage& page, const QColor& textColor, const QString& what, const QString& why) {
    if (page.isNull()) return;
    QPainter painter(&page);
    const auto drawLine = [&](const QString& text, double size, double fromMiddle) {
        QFont font = UIFont::systemFontOfSize(size).qFont();
        font.setPixelSize(pixelsFromPoints(size));
        painter.setFont(font);
        // The whole page rectangle is shifted, so the distance counts from the centre, and
        // positive values lead down.
        painter.drawText(page.rect().translated(0, pixelsFromPoints(fromMiddle)), Qt::AlignCenter, text);
    };
    painter.setPen(textColor.isValid() ? textColor : QColor(Qt::black));
    drawLine(what + "内容无法显示", Look::titleSize, -40);
    painter.setOpacity(0.6);
    drawLine(why, Look::detailSize, -6);
    drawLine("请翻页继续阅读", Look::detailSize, 15);
}
