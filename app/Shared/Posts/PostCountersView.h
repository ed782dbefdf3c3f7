#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"

// The last line of a post's row: how often it was read, commented and praised. It follows the post that it
// shows, and praises it.
class PostCountersView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<ZQBubbleButton>, scanButton)
    FIELD(Ref<ZQBubbleButton>, commentButton)
    FIELD(Ref<ZQBubbleButton>, praiseButton)
    FIELD(Ref<NSLayoutConstraint>, scanButtonWCons)
    FIELD(Ref<NSLayoutConstraint>, commentButtonWCons)
    FIELD(Ref<NSLayoutConstraint>, praiseButtonWCons)
public:
    PostCountersView() { loadView(); }

    void showPost(const Ref<BarPostListModel>& post);
    Q_SLOT void praise();

private:
    void showCounts(const Deeds& deeds);

    Ref<BarPostListModel> post;
    Subscription following;
};
