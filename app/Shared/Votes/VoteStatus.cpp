/*
 * Builds two texts about a vote: the number of options with a coloured mark for open or ended, and
 * the number of votes, written anew whenever hasVote is reported.
 */
#include "app/Shared/Votes/VoteStatus.h"

#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Properties.h"

NSAttributedString totalOptionLabelTextAttibute(qint64 optionCount, qint64 deadline, const QString& unit) {
    // A deadline of 1500 becomes 1.5 seconds, and the double keeps the fraction. At exactly the
    // deadline the vote still counts as open.
    const bool hasEnded = double(deadline) / 1000 < serversTime();
    const QVariantMap state = NSTextAttributes::builder()
                                  .font(UIFont::systemFontOfSize(12))
                                  .textColor(hasEnded ? QColor(222, 57, 61) : QColor(75, 186, 69))
                                  .attributes;
    return attributeStringWithParts(
        {{"共" + QString::number(optionCount) + unit, {}}, {hasEnded ? "（已结束）" : "（进行中）", state}});
}

Subscription followVoteCount(const Ref<VoteItemListInfo>& vote, const Context& row,
                             const std::function<void(const QString& count)>& show) {
    // Cleared first, so that a reused row without a vote does not keep the last count.
    show({});
    if (!vote) return {};
    return observe(vote.get(), "hasVote", row, [show, vote = vote.get()](const QVariant&) {
        show(QString("共%1票").arg(vote->voteCount));
    });
}
