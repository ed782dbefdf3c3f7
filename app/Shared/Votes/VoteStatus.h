#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/Subscription.h"
#include "platform/ui/NSAttributedString.h"

// How many options a vote has, and whether it is open. The deadline is in milliseconds since 1970.
NSAttributedString totalOptionLabelTextAttibute(qint64 optionCount, qint64 deadline,
                                                const QString& unit = "个选项");

// Shows "共12票", and one more when the user votes; nothing without a vote.
Subscription followVoteCount(const Ref<VoteItemListInfo>& vote, const Context& row,
                             const std::function<void(const QString& count)>& show);
