/*
 * Gives the pages of plans the same bar, bottom button, covers and texts, and turns an answer
 * without a plan into a failed task. The functions keep no state of their own and work on the
 * views and data passed to them. What reaches further is the way into the store, which is noted in
 * one shared place, and the pages that are opened through the route.
 */
#include "app/ReadingPlan/Choosing/PlanPage.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/ReadingPlan/Choosing/ReadPlanIntroduceController.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

void PlanPage::dressBar(ZQViewController& page, const QString& title, double titleWidth, const Block& back) {
    PlanBars::setColor(page, PlanBars::lightColor);
    PlanBars::setLeftItems(page, {PlanBars::item("ReadPlan_back", "返回", &page, back)});
    page.navigationItem()->setTitleView(PlanBars::titleLabel(title, {titleWidth, 40}));
    page.navigationItem()->setRightBarButtonItem(
        PlanBars::item("ReadPlan_info_btn", "计划说明", &page, showInstructions));
}

// The way is kept outside the page, so another page may change it meanwhile. PlanChoosingPage
// therefore notes it at each appearance and not once.
void PlanPage::noteWayIntoStore() { BuryPoint::modelWrap().setWay(BuryPoint::Way::HomePage); }

void PlanPage::showInstructions() { ZQRoute::route().pushView(make<ReadPlanIntroduceController>()); }

void PlanPage::showBookPage(const Trainings& training) {
    openBookPage({.mediaId = QString::number(training.mediaId),
                  .kind = MediaType::Serial,
                  .orderSource = OrderSource::push});
}

// Touch and colour change together, so a button that looks grey doesn't react. The qualified call
// picks the setBackgroundColor() of UIView, whatever UIButton declares under that name.
void PlanPage::setCanGoOn(UIButton& button, bool canGoOn) {
    button.setUserInteractionEnabled(canGoOn);
    button.UIView::setBackgroundColor(canGoOn ? QColor(255, 78, 78) : QColor(195, 195, 195));
}

void PlanPage::showCover(UIImageView& view, const Trainings& training) {
    // The size asked for is that of the placeholder, 168 by 240.
    view.setImageWithURL(ImageURLFormatter::formatEBookCoverURL(training.coverPic, {168, 240}),
                         UIImage::imageNamed("bookcover-168x240"));
}

void PlanPage::showPace(UILabel& days, UILabel& minutes, const Trainings& training) {
    // Text and number have to come from the same value, so that the digits to be coloured occur in
    // the text. For 12 days it is "预计12天读完" with the 12 in the accent colour.
    const auto marked = [](const QString& text, qint64 number) {
        return ZQAttributedStringWithColorAndFont(text, QString::number(number), accent,
                                                  UIFont::systemFontOfSize(12));
    };
    days.setAttributedText(marked(daysText(training.totalFinishTime), training.totalFinishTime));
    minutes.setAttributedText(marked(QString("每天%1分钟").arg(training.dayMinute), training.dayMinute));
}

QString PlanPage::daysText(qint64 days) { return QString("预计%1天读完").arg(days); }

QString PlanPage::dayText(qint64 time) {
    // The milliseconds are read in the local time zone, so one moment can give different days on
    // two devices.
    return QDateTime::fromMSecsSinceEpoch(time).toString("yyyy年MM月dd日");
}

// Null becomes a failed task with a message for the user, so whoever continues with the result can
// use the plan without a test.
AsyncTask<Ref<PlanDetail>> PlanPage::required(const Ref<PlanDetail>& plan) {
    using Task = AsyncTask<Ref<PlanDetail>>;
    constexpr int serverFault = 200;
    return plan ? Task::withValue(plan)
                : Task::withError({ZQAPI::domain, serverFault, "没有取到计划，请稍后重试"});
}

AsyncTask<Ref<PlanDetail>> PlanPage::planOf(const AsyncTask<Ref<ReadPlanDetailRequest>>& request) {
    return request.then(
        nullptr, [](const Ref<ReadPlanDetailRequest>& answer) { return required(answer->planDetail); });
}

// The outline is taken from the bounds at the time of the call, so it has to be set again after
// each change of size. Only the right and bottom of the edge count: they move the shadow sideways
// and down.
void setShadowPathWithEdge(UIImageView* cover, const UIEdgeInsets& edge) {
    QPainterPath outline;
    outline.addRect(cover->bounds());
    cover->setShadowColor(Qt::black);
    cover->setShadowOpacity(0.5);
    cover->layer()->setShadowRadius(2);
    cover->setShadowOffset({edge.right(), edge.bottom()});
    cover->setShadowPath(outline);
    // The shadow lies outside the bounds and would be cut off by clipping.
    cover->setClipsToBounds(false);
}
