/*
 * Takes a few words about a training, keeps them as a draft while they are typed and publishes
 * them on request. Every change of the text runs through followText(), which switches the button
 * and also stores or clears the page's parameters in the "openFeeling" draft. goOnWriting() reads
 * the same draft later and pushes the page again with them.
 */
#include "app/ReadingPlan/Celebrate/PlanFinishReleaseFeelingViewController.h"

#include "app/Shared/Plans/CelebrateLook.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PlanFinishReleaseFeelingViewController)

Schemes PlanFinishReleaseFeelingViewController::schemes() const {
    return {{"trainingId", {Scheme::Required, "NSNumber"}},
            {"mediaId", {Scheme::Required, "NSNumber"}},
            {"lastSynDate", {Scheme::Required, "NSNumber"}},
            {"trainName", {Scheme::Required, "NSString"}},
            {"sourceType", {Scheme::Required, "NSNumber"}}};
}

void PlanFinishReleaseFeelingViewController::buildUI() {
    automaticallyAdjustsScrollViewInsets = false;
    ZQViewController::buildUI();
    buildBar();
    if (sourceType == AfterDay) planNameLabel->setText("完成《" + trainName + "》的今日任务");
    if (sourceType == AfterTraining) planNameLabel->setText("完成《" + trainName + "》的训练");
    connect(textView.get(), &UITextView::textChanged, this, [this] { followText(); });
    // The training's id is part of the key, so the words for one training don't turn up under
    // another. trainingId has to be set before the page is built.
    draft = Draft::of(QString("feelingDraft %1").arg(trainingId));
    draft->bind(*textView);
    openPage->forgetWhenClosed();
    // textChanged tells only of later changes, so the button and the stored page are set once for
    // the text that is there now.
    followText();
    textView->becomeFirstResponder();
}

QVariantMap PlanFinishReleaseFeelingViewController::parameters() const {
    QVariantMap values;
    // The names in schemes() are also the names of the properties, so the map can go back to the
    // route as it is. A scheme name without such a property would get an invalid value here.
    for (const QString& name : schemes().keys())
        values[name] = property(name.toUtf8());
    return values;
}

void PlanFinishReleaseFeelingViewController::goOnWriting() {
    const QVariantMap unfinished = Draft::of("openFeeling")->value("page").toMap();
    if (unfinished.isEmpty()) return;
    askInTurn([unfinished]() -> Ref<Object> {
        ZQRoute::route().pushViewWithURL("sb://ReadingPlan/PlanFinishReleaseFeelingViewController",
                                         unfinished);
        return nullptr;
    });
}

void PlanFinishReleaseFeelingViewController::buildBar() {
    PlanBars::makeLight(*this, "发布动态", {245, 245, 245});
    PlanBars::setLeftItems(
        *this, {PlanBars::item("ReadPlan_close", "返回", this, [this] { CelebrateLook::close(*this); })});
}

void PlanFinishReleaseFeelingViewController::followText() {
    // An empty map is the sign for goOnWriting() that no page is waiting. Spaces alone count as
    // empty.
    openPage->set("page", isInputEmpty() ? QVariantMap() : parameters());
    releaseBtn->setUserInteractionEnabled(!isInputEmpty());
    releaseBtn->UIView::setBackgroundColor(isInputEmpty() ? QColor(195, 195, 195) : QColor(255, 78, 78));
}

void PlanFinishReleaseFeelingViewController::releaseBtnAction() {
    // The test looks at the trimmed text, but what is sent below is the text as it was typed.
    if (isInputEmpty()) return;
    const auto sending = draft->send([this] {
        return publishBusiness->releaseTrainingFeelingWithTrainingId(trainingId, mediaId, textView->text(),
                                                                     lastSynDate);
    });
    // The page is held weakly, as it may be gone when the answer comes. The message of success is
    // shown even then, while closing needs a page that is still on screen.
    sending.then(nullptr, [page = QPointer(this)](Nothing) {
        if (page && page->isOnScreen()) CelebrateLook::close(*page);
        ZQHUD::alertWithMessage("发布成功");
    });
}

#include "moc_PlanFinishReleaseFeelingViewController.cpp"
