#include "app/Shared/Votes/VoteStatus.h"

#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"

#include <QDateTime>

NSAttributedString totalOptionLabelTextAttibute(qint64 optionCount, qint64 deadline, const QString& unit) {
    const bool hasEnded = QDateTime::fromSecsSinceEpoch(deadline / 1000) < QDateTime::currentDateTime();
    const QVariantMap state = NSTextAttributes::builder()
                                  .font(UIFont::systemFontOfSize(12))
                                  .textColor(hasEnded ? QColor(222, 57, 61) : QColor(75, 186, 69))
                                  .attributes;
    return attributeStringWithParts(
        {{"共" + QString::number(optionCount) + unit, {}}, {hasEnded ? "（已结束）" : "（进行中）", state}});
}
