#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"

#include <QRectF>
#include <QSizeF>

#include <memory>

class QPainter;

// Text set in lines: measured once, drawn often.
class TextLayout {
public:
    static constexpr double Unlimited = 1e6;

    struct Options {
        double width = Unlimited;
        double height = Unlimited; // lines that don't fit whole are left out, but never the first
        int numberOfLines = 0;     // 0: any number
        UIFont font;               // where the text names none
        QColor color;
        QColor linkColor;
        // Where the text has no paragraph style of its own.
        NSParagraphStyle paragraph;

        friend bool operator==(const Options&, const Options&) = default;
    };

    struct Line {
        NSRange range;
        QRectF rect; // as wide as the text
        double baseline;
    };

    TextLayout(const NSAttributedString& text, const Options& options);
    TextLayout(const QString& text, const Options& options);
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    QSizeF size() const; // rounded up to whole pixels
    const QList<Line>& lines() const;
    bool isTruncated() const;

    void draw(QPainter& painter, const QPointF& position) const;

    // The character at a point, or NotFound beside the text.
    qsizetype indexAtPoint(const QPointF& point) const;
    // Between which characters a caret goes for a touch anywhere, and where it then stands.
    qsizetype positionAtPoint(const QPointF& point) const;
    QRectF caretRect(qsizetype position) const; // without width
    double caretX(qsizetype position) const { return caretRect(position).x(); }
    // The value of the link at a point; an invalid value where there is none.
    QVariant linkAtPoint(const QPointF& point) const;
    QList<QRectF> rectsForRange(NSRange range) const;

private:
    struct Setting;
    std::shared_ptr<const Setting> setting;
};

// The size of a text, each side rounded up to whole points.
QSizeF boundingSize(const QString& text, const UIFont& font,
                    const QSizeF& limit = {TextLayout::Unlimited, TextLayout::Unlimited});
