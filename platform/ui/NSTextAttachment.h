#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIImage.h"

#include <QRectF>

// An image that stands in a line like a character.
struct NSTextAttachment {
    static constexpr QChar Character{0xFFFC};

    UIImage image;
    QRectF bounds; // y is the lower edge's height above the baseline; empty: the image's size on the baseline

    QSizeF size() const { return bounds.isEmpty() ? image.size() : bounds.size(); }
    friend bool operator==(const NSTextAttachment&, const NSTextAttachment&) = default;
};
Q_DECLARE_METATYPE(NSTextAttachment)

inline NSAttributedString attributedStringWithAttachment(const NSTextAttachment& attachment) {
    return NSAttributedString(NSTextAttachment::Character,
                              {{NSAttachmentAttributeName, QVariant::fromValue(attachment)}});
}
