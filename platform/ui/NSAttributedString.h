#pragma once

#include "platform/core/NSRange.h"

#include <QColor>
#include <QList>
#include <QPointF>
#include <QString>
#include <QVariantMap>

#include <functional>

// How text runs and ends; the numbers are the platform's.
enum class NSTextAlignment { Left = 0, Center = 1, Right = 2, Justified = 3, Natural = 4 };
enum class NSLineBreakMode {
    WordWrapping,
    CharWrapping,
    Clipping,
    TruncatingHead,
    TruncatingTail,
    TruncatingMiddle
};

struct NSParagraphStyle {
    double lineSpacing = 0;      // between a line's bottom and the next one's top
    double paragraphSpacing = 0; // after a paragraph
    NSTextAlignment alignment = NSTextAlignment::Natural;
    NSLineBreakMode lineBreakMode = NSLineBreakMode::WordWrapping;
    double firstLineHeadIndent = 0;
    double headIndent = 0;
    double minimumLineHeight = 0;
    double maximumLineHeight = 0;  // 0: none
    double lineHeightMultiple = 0; // 0: none

    friend bool operator==(const NSParagraphStyle&, const NSParagraphStyle&) = default;
};
Q_DECLARE_METATYPE(NSParagraphStyle)

struct NSShadow {
    QPointF shadowOffset;
    double shadowBlurRadius = 0;
    QColor shadowColor{0, 0, 0, 85};

    friend bool operator==(const NSShadow&, const NSShadow&) = default;
};
Q_DECLARE_METATYPE(NSShadow)

// What can be said about a stretch of text, and the type of the value.
inline const QString NSFontAttributeName = "NSFont";                        // UIFont
inline const QString NSParagraphStyleAttributeName = "NSParagraphStyle";    // NSParagraphStyle
inline const QString NSForegroundColorAttributeName = "NSColor";            // QColor
inline const QString NSBackgroundColorAttributeName = "NSBackgroundColor";  // QColor
inline const QString NSLigatureAttributeName = "NSLigature";                // int
inline const QString NSKernAttributeName = "NSKern";                        // double, points
inline const QString NSStrikethroughStyleAttributeName = "NSStrikethrough"; // int, 0 none, 1 single, 2 thick
inline const QString NSUnderlineStyleAttributeName = "NSUnderline";         // int, the same
inline const QString NSStrokeColorAttributeName = "NSStrokeColor";          // QColor
inline const QString NSStrokeWidthAttributeName = "NSStrokeWidth";          // double, percent of the size
inline const QString NSShadowAttributeName = "NSShadow";                    // NSShadow
inline const QString NSTextEffectAttributeName = "NSTextEffect";            // QString
inline const QString NSAttachmentAttributeName = "NSAttachment";            // NSTextAttachment
inline const QString NSLinkAttributeName = "NSLink";                        // QUrl or QString
inline const QString NSBaselineOffsetAttributeName = "NSBaselineOffset";    // double, points
inline const QString NSUnderlineColorAttributeName = "NSUnderlineColor";    // QColor
inline const QString NSStrikethroughColorAttributeName = "NSStrikethroughColor"; // QColor
inline const QString NSObliquenessAttributeName = "NSObliqueness";               // double
inline const QString NSExpansionAttributeName = "NSExpansion";                   // double
inline const QString NSWritingDirectionAttributeName = "NSWritingDirection";     // QList<int>
inline const QString NSVerticalGlyphFormAttributeName = "NSVerticalGlyphForm";   // int

// Text with attributes on its stretches.
class NSAttributedString {
public:
    struct Run {
        NSRange range;
        QVariantMap attributes;
        friend bool operator==(const Run&, const Run&) = default;
    };

    NSAttributedString() = default;
    explicit NSAttributedString(const QString& text, const QVariantMap& attributes = {});

    const QString& string() const { return text; }
    qsizetype length() const { return text.size(); }
    bool isEmpty() const { return text.isEmpty(); }
    const QList<Run>& runs() const { return stretches; }

    // The attributes at a position; the range, when asked for, is where they are the same.
    QVariantMap attributesAtIndex(qsizetype index, NSRange* effectiveRange = nullptr) const;
    QVariant attribute(const QString& name, qsizetype index, NSRange* effectiveRange = nullptr) const;
    NSAttributedString attributedSubstring(NSRange range) const;

    void addAttribute(const QString& name, const QVariant& value, NSRange range);
    void addAttributes(const QVariantMap& attributes, NSRange range);
    void setAttributes(const QVariantMap& attributes, NSRange range);
    void removeAttribute(const QString& name, NSRange range);

    void append(const NSAttributedString& other);
    void insert(const NSAttributedString& other, qsizetype index);
    void deleteCharacters(NSRange range);
    // New plain text takes the attributes of the first character that it replaces.
    void replaceCharacters(NSRange range, const QString& string);
    void replaceCharacters(NSRange range, const NSAttributedString& other);

    friend bool operator==(const NSAttributedString&, const NSAttributedString&) = default;

private:
    void change(NSRange range, const std::function<void(QVariantMap&)>& edit);
    void splitAt(qsizetype index);
    void joinEqualRuns();

    QString text;
    QList<Run> stretches; // in order, without gaps
};
Q_DECLARE_METATYPE(NSAttributedString)
using NSMutableAttributedString = NSAttributedString;
