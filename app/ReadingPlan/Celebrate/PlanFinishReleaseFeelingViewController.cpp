#include "app/ReadingPlan/Celebrate/PlanFinishReleaseFeelingViewController.h"

#include "app/Common/Owner.h"
#include "app/Shared/Plans/CelebrateLook.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PlanFinishReleaseFeelingViewController)

namespace {
QString openPageKey() { return Owner::key("openFeeling"); }
}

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
    textView->setText(TextDraft::load(draftKey()));
    TextDraft::whenTextMayBeLost(*this, [this] { keepDraft(); });
    TextDraft::unfinishedForm(*this, openPageKey(),
                              [this] { return isInputEmpty() ? QVariantMap() : parameters(); });
    followText();
    textView->becomeFirstResponder();
}

void PlanFinishReleaseFeelingViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    keepDraft();
}

QVariantMap PlanFinishReleaseFeelingViewController::parameters() const {
    QVariantMap values;
    for (const QString& name : schemes().keys())
        values[name] = property(name.toUtf8());
    return values;
}

void PlanFinishReleaseFeelingViewController::goOnWriting() {
    const QVariantMap unfinished = TextDraft::loadForm(openPageKey());
    if (unfinished.isEmpty()) return;
    askInTurn([unfinished]() -> Ref<Object> {
        ZQRoute::route().pushViewWithURL("sb://ReadingPlan/PlanFinishReleaseFeelingViewController",
                                         unfinished);
        return nullptr;
    });
}

QString PlanFinishReleaseFeelingViewController::draftKey() const {
    return Owner::key(QString("feelingDraft %1").arg(trainingId));
}

void PlanFinishReleaseFeelingViewController::keepDraft() {
    TextDraft::keep(draftKey(), textView->text(), lastSending);
}

void PlanFinishReleaseFeelingViewController::buildBar() {
    PlanBars::makeLight(*this, "发布动态", {245, 245, 245});
    PlanBars::setLeftItems(
        *this, {PlanBars::item("ReadPlan_close", "返回", this, [this] { CelebrateLook::close(*this); })});
}

void PlanFinishReleaseFeelingViewController::followText() {
    releaseBtn->setUserInteractionEnabled(!isInputEmpty());
    releaseBtn->UIView::setBackgroundColor(isInputEmpty() ? QColor(195, 195, 195) : QColor(255, 78, 78));
}

void PlanFinishReleaseFeelingViewController::releaseBtnAction() {
    if (isInputEmpty()) return;
    lastSending = publishBusiness->releaseTrainingFeelingWithTrainingId(trainingId, mediaId, textView->text(),
                                                                        lastSynDate);
    lastSending.then(nullptr, [page = QPointer(this)](Nothing) {
        if (page) page->textView->setText({});
        if (page && page->isOnScreen()) CelebrateLook::close(*page);
        ZQHUD::alertWithMessage("发布成功");
    });
}

#include "moc_PlanFinishReleaseFeelingViewController.cpp"
