#include "app/ZQ50API/Post/PostRecords.h"

bool BarPostListModel::requiresProperty(const QString& name) const {
    static const QStringList ofVotes{"articleItemsCount", "deadline", "isAnonymous",
                                     "maxSelectionCount", "voteInfo", "voteArticleType"};
    if (isVote()) return ofVotes.contains(name);
    return type == ReadingActivity && name == "planActivityInfo";
}

#include "moc_PostRecords.cpp"
