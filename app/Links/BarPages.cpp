/*
 * Opens the pages around book bars, turning typed arguments into the named parameters that the
 * pages read. Several optional values are left out of the map when unset, so that a page can tell
 * them from given ones. writePost and writeVote also hand the page a task and return it to the
 * caller, while the activity functions report nothing back. Only pageToShareToBars returns its
 * page instead of pushing it.
 */
#include "app/Links/BarPages.h"

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openBarPage(const BarLink& bar) {
    QVariantMap page;
    // isNull, not isEmpty: a field that was never set is left out, but an empty string given on
    // purpose is passed on.
    if (!bar.barId.isNull()) page["barID"] = bar.barId;
    if (!bar.bookId.isNull()) page["objectID"] = bar.bookId;
    if (!bar.name.isNull()) page["barName"] = bar.name;
    if (bar.from != BarEntry::Elsewhere) page["comeFromWhere"] = int(bar.from);
    ZQRoute::route().pushViewWithURL("xib://ZQBookBarViewController", page);
}

void openBarSquare() { ZQRoute::route().pushViewWithURL("code://ZQBookBarSquareViewController"); }

void openMoreBarsPage(qint64 moduleId, const QString& title, qint64 cellType) {
    ZQRoute::route().pushViewWithURL("code://MoreBarListController",
                                     {{"barModuleId", moduleId}, {"cellType", cellType}, {"vcTitle", title}});
}

void openMembersPage(const QString& barId) {
    ZQRoute::route().pushViewWithURL("code://MemberListController", {{"barID", barId}});
}

void openBarCreation(const QString& bookId) {
    ZQRoute::route().pushViewWithURL("code://CreateBarNameController", {{"bookID", bookId}});
}

void openBarsForActivity(const Ref<PlanDetail>& plan) {
    QVariantMap page;
    // Without a plan the key is missing altogether, rather than holding a null reference.
    if (plan) page["readingPlanModel"] = QVariant::fromValue(plan);
    ZQRoute::route().pushViewWithURL("code://MyBarListVC", page);
}

void openPostPage(const PostLink& post) {
    using Post = BarPostListModel;
    // These three kinds are passed on as they are; any other known kind is sent as Ordinary. The
    // same controller opens in each case.
    const bool hasOwnPage =
        post.kind == Post::ImageVote || post.kind == Post::WordVote || post.kind == Post::ReadingActivity;
    QVariantMap page;
    if (post.id) page["mediaDigestID"] = post.id;
    // Zero means that the kind is unknown. It is left out, not turned into Ordinary, so that the
    // page asks for it.
    if (post.kind) page["votePostType"] = hasOwnPage ? post.kind : qint64(Post::Ordinary);
    if (post.from) page["comeFromWhere"] = post.from;

    ZQRoute::route().pushViewWithURL("code://PostContentController", page);
}

AsyncTask<> writePost(const QString& barId, const QString& bookId) {
    // The page gets this same task among its parameters and ends it on publishing, which is how
    // the caller learns of it.
    const AsyncTask<> published;
    ZQRoute::route().pushViewWithURL(
        "xib://PublishPostController",
        {{"barID", barId}, {"objectID", bookId}, {"published", QVariant::fromValue(published)}});
    return published;
}

AsyncTask<> writeVote(const QString& barId) {
    const AsyncTask<> published;
    ZQRoute::route().pushViewWithURL("sb://BookPost/CreateVotePostController",
                                     {{"barID", barId}, {"published", QVariant::fromValue(published)}});
    return published;
}

void writeActivity(const QString& barId) {
    ZQRoute::route().pushViewWithURL("sb://ReadingActivity/PublishReadingActivityController",
                                     {{"barID", barId}});
}

void writeActivityAndOpenBar(const QString& barId, const Ref<PlanDetail>& plan) {
    constexpr int toBar = 1;
    // "exitType" sets this apart from writeActivity, which leaves it out and relies on the bar's
    // page lying below.
    QVariantMap page{{"barID", barId}, {"exitType", toBar}};
    if (plan) page["readingPlanModel"] = QVariant::fromValue(plan);
    ZQRoute::route().pushViewWithURL("sb://ReadingActivity/PublishReadingActivityController", page);
}

Ref<UIViewController> pageToShareToBars(const Ref<Object>& shared, const QVariantMap& origin) {
    const auto page = instantiateController("xib://ShareToBarListController");
    // Nothing is pushed here, so the parameters have to be applied by hand before the caller shows
    // the page.
    Scheme::applyParams({{"shareInfo", QVariant::fromValue(shared)}, {"originInfoDic", origin}}, *page);
    return page;
}
