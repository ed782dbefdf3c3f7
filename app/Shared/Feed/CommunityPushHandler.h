#pragma once

#include "app/Shared/Feed/FeedTargets.h"

struct CellEvent;

// What a tap on an item of a feed or of a personal page does. It takes a row's model, of whichever list, and
// ignores what it doesn't know.
class CommunityPushHandler : public Object {
    Q_OBJECT
public:
    void handlePraiseEventWithModel(const QVariant& model);
    void pushToDetailWithModel(const QVariant& model);
    void pushToSourceDetailWithModel(const QVariant& model); // its channel or its bar

    // All of the above, and the author's page. False for other cells than ZQCommunityFocusAndHotCell.
    bool handleFeedCellEvent(const CellEvent& event);
};
