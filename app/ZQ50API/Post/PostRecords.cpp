/*
 * Keeps a vote's counts in step with what the user has just chosen, and tells which fields a post
 * must have for its kind.
 */
#include "app/ZQ50API/Post/PostRecords.h"

// Call it once for each vote cast, since a second call counts again. The total grows by options,
// not by people: two matching choices raise 10 to 12. Ids that match no option are passed over.
void VoteItemListInfo::count(const QStringList& voted) {
    for (const Ref<VoteItemInfo>& option : std::as_const(items)) {
        if (!voted.contains(option->articleItemsId)) continue;
        ++option->voteCount;
        ++voteCount;
        option->setHasVote(1);
    }
    setHasVote(1);
}

bool BarPostListModel::requiresProperty(const QString& name) const {
    static const QStringList ofVotes{"articleItemsCount", "deadline", "isAnonymous",
                                     "maxSelectionCount", "voteInfo", "voteArticleType"};
    if (isVote()) return ofVotes.contains(name);
    return type == ReadingActivity && name == "planActivityInfo";
}

#include "moc_PostRecords.cpp"
