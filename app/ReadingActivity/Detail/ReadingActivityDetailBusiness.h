#pragma once

#include "app/Services/Posting/CommentBusiness.h"
#include "app/ZQ50API/Activity/ActivityActions.h"
#include "app/ZQ50API/Activity/ActivityRanking.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

class UIViewController;

// An activity for its page: its post, then its members.
class ReadingActivityDetailBusiness : public CommentBusiness {
    Q_OBJECT
public:
    using Detail = AsyncTask<Ref<ActivityDetailRequest>>;

    CellViewModels detailViewModels; // the activity's own rows, of the last load that succeeded

    // Asks for the post unless it has come already. The introduction's height is 0 while it is unknown.
    Detail getDetailInfoWithMediaDigestId(qint64 postId, const Ref<BarPostListModel>& loaded,
                                          quint64 comeFromWhere, double introduceCellHeight);
    static AsyncTask<Ref<Activitylist>> fetchActivityOfPost(qint64 postId); // as it is now
    static AsyncTask<Ref<JoinActivityResult>> isJoinActivityWithMediaDigestId(qint64 postId, int type);

    static void shareWithActivityInfo(const BarPostListModel& post, UIViewController* page);
    static QString shareUrlWithPlanActivityInfo(const Activitylist& activity);

private:
    static Detail getReadActivityCelebrateInfo(const Ref<BarPostListModel>& post);
    void buildRows(const Ref<ActivityDetailRequest>& detail, double introduceCellHeight);
};
