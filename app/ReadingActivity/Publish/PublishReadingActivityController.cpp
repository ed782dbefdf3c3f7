/*
 * Lets the user write a reading activity, keeps it as a draft and publishes it into a bar. What is
 * written collects in activityParam and plan: the header, the cells, the number alert and the date
 * picker all write there, and the rows of postBusiness show the settings. A chosen plan or start
 * date asks the server for the end date and the rewards. Publishing checks the form, uploads the
 * pictures, posts the activity, tells other pages and leaves as exitType says.
 */
#include "app/ReadingActivity/Publish/PublishReadingActivityController.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/BarPages.h"
#include "app/Links/PlanPages.h"
#include "app/Services/Posting/Composing.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(PublishReadingActivityController)

Schemes PublishReadingActivityController::schemes() const {
    return {{"barID", {Scheme::Required, "NSString"}},
            {"exitType", {Scheme::Optional, "NSNumber"}},
            {"readingPlanModel", {Scheme::Optional, "PlanDetail"}}};
}

void PublishReadingActivityController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    headerView = UINib::view<SelectReadingPlanHeaderView>("SelectReadingPlanHeaderView");
    headerView->selectedCommand =
        Command::withBlock(this, [this](const QVariant& event) { handleHeaderEvent(event.value<Tuple>()); });
    tableView->setTableHeaderView(headerView);
    footerView = UINib::view<ActivityAwardedFooterView>("ActivityAwardedFooterView");
    showFooter("参加活动的目标人数越多，获得推荐的几率越高；完成计划的人数越多，获得的奖励越多！");
    // The rows must exist before the draft is taken up, since takeForm writes its values into
    // them.
    postBusiness->getPostActivityData();
    // A plan set before the page was built is taken out here and set again after the draft, so it
    // wins over the draft's plan. If none was given, the null is ignored below and the draft's
    // plan stays.
    const Ref<PlanDetail> given = std::exchange(plan, nullptr);
    draft->forgetWhenClosed();
    keepChoice = keepForm(
        *this, draft, [this] { return form(); }, [this](const QVariantMap& kept) { takeForm(kept); });
    setReadingPlanModel(given);
    showLoadingWhile(this, draft->sending());
}

// An empty map stands for nothing written. A changed number of people or start date alone doesn't
// count.
QVariantMap PublishReadingActivityController::form() const {
    // Until the picture row has been shown, the pictures are still in keptPictures and must be
    // passed on from there, or saving would drop them.
    const QVariantList pictures = addPicView ? addPicView->archive() : keptPictures;
    if (activityParam.title.isEmpty() && activityParam.content.isEmpty() && pictures.isEmpty() && !plan)
        return {};
    return {{"title", activityParam.title},
            {"content", activityParam.content},
            {"pictures", pictures},
            {"people", activityParam.minFinishPeople},
            {"start", activityParam.startTime},
            {"plan", plan ? plan->toDictionary() : QVariantMap()}};
}

void PublishReadingActivityController::takeForm(const QVariantMap& form) {
    // Starts from the defaults, so entries that the form lacks don't keep values from before.
    activityParam = {};
    headerView->titleTextView->setText(activityParam.title = form["title"].toString());
    activityParam.content = form["content"].toString();
    if (descTextView) descTextView->setText(activityParam.content);
    keptPictures = form["pictures"].toList();
    if (addPicView) addPicView->unarchive(std::exchange(keptPictures, {}));
    activityParam.minFinishPeople = form.value("people", activityParam.minFinishPeople).toString();
    updateModelWithSettingType(ActivitySetting::TargetCount, activityParam.minFinishPeople + "人");
    // Comparing as text works for ISO dates: of 2031-02-10 and 2031-02-09 the first is taken. A
    // missing start is an empty text and loses to the default.
    activityParam.startTime = std::max(activityParam.startTime, form["start"].toString()); // not in the past
    updateModelWithSettingType(ActivitySetting::StartDate, activityParam.startTime);
    const QVariantMap kept = form["plan"].toMap();
    plan = kept.isEmpty() ? nullptr : ZQModel::modelWithDictionary<PlanDetail>(kept);
    showPlan();
}

void PublishReadingActivityController::showFooter(const QString& text) {
    footerView->setText(text, view()->width());
    // Set again on each change, because a table view takes over the height of its footer when the
    // footer is assigned.
    tableView->setTableFooterView(footerView);
}

void PublishReadingActivityController::leftBackBarButtonAction() {
    const bool hasPictures = addPicView && addPicView->selectedImageCount() > 0;
    // Text made of nothing but spaces doesn't count as written.
    const bool hasText = !(activityParam.title + activityParam.content).trimmed().isEmpty();
    leaveComposingPage(*this, plan || hasPictures || hasText);
}

// The plan and the texts

void PublishReadingActivityController::handleHeaderEvent(const Tuple& event) {
    switch (event.second().toInt()) {
    case SelectReadingPlanHeaderView::SelectPlan:
        return selectReadPlan();
    case SelectReadingPlanHeaderView::HeightChanged:
        // Assigning the same header again makes the table take its new height.
        return tableView->setTableHeaderView(headerView);
    case SelectReadingPlanHeaderView::TitleEdited:
        activityParam.title = event.fourth().toString();
    }
}

// The page is marked, for a plan that is joined from the list comes back to it.
void PublishReadingActivityController::selectReadPlan() {
    view()->endEditing();
    ZQRoute::route().markCurrentController();
    pickPlan().then(this, [this](const Ref<PlanDetail>& picked) { setReadingPlanModel(picked); });
}

void PublishReadingActivityController::setReadingPlanModel(const Ref<PlanDetail>& picked) {
    // A null plan leaves the one already chosen in place.
    if (!picked) return;
    plan = picked;
    ZQRoute::route().cancleMarkCurrentController(*this);
    // Before buildUI neither headerView nor keepChoice is set, so the plan is just stored and
    // buildUI shows it.
    if (!headerView) return; // it isn't built yet
    showPlan();
    keepChoice();
}

void PublishReadingActivityController::showPlan() {
    headerView->setPlan(plan);
    if (!plan) return;
    // Must be set before the rewards are asked for, as the request reads the plan's id from
    // activityParam.
    activityParam.planId = QString::number(plan->planId);
    getReadingActivityRewardsWithStartTime(activityParam.startTime);
}

void PublishReadingActivityController::handleTableCellEvent(const CellEvent& event) {
    if (const auto* pictures = qobject_cast<ActivityAddPicCell*>(event.cell.get())) {
        // The picture cell tells of itself whenever its model is set. Without this check the
        // second time would load the by then empty keptPictures and wipe out what the user has
        // chosen.
        if (addPicView == pictures->addPicView) return;
        addPicView = pictures->addPicView;
        addPicView->unarchive(std::exchange(keptPictures, {}));
        connect(addPicView.get(), &ZQAddPicView::changed, this, [this] { keepChoice(); });
    }
    if (const auto* description = qobject_cast<ActivityDescCell*>(event.cell.get())) {
        descTextView = description->descTextView;
        if (event.number == ActivityDescCell::Edited) activityParam.content = event.sender.toString();
        // A cell that appears again gets the text from activityParam, which outlives the cell.
        if (event.number == ActivityDescCell::Shown) descTextView->setText(activityParam.content);
    }
    if (const auto* row = qobject_cast<ActivitySettingCell*>(event.cell.get())) {
        view()->endEditing();
        // A tap on the end date does nothing more than close the keyboard, as that date comes with
        // the plan.
        const ActivitySetting::Type type = refIn<ActivitySetting>(row->model())->type;
        if (type == ActivitySetting::TargetCount) askForAimCount();
        if (type == ActivitySetting::StartDate) askForStartDate();
    }
}

// The settings

void PublishReadingActivityController::askForAimCount() {
    if (!aimCountAlertView) {
        aimCountAlertView =
            ZDAlertView::withInputTitle("输入目标人数", "目标人数越多越容易得到小编推荐哦~", "不得少于10人",
                                        [page = QPointer(this)](const QString& text, bool isEditing) {
                                            if (page) page->takeAimCount(text, isEditing);
                                        });
        // Six digits are just enough for the highest number allowed, 100000.
        aimCountAlertView->maxLength = 6;
    }
    // The alert is used again, and an earlier entry out of range may have left this false.
    aimCountAlertView->isRightBtnAutoHidden = true;
    aimCountAlertView->setInputText(activityParam.minFinishPeople);
    aimCountAlertView->show();
}

// Called during typing and on confirming. Typing 5 on the way to 50 is accepted silently, while
// confirming 5 gives a tip and leaves the old number. A number above the most is refused during
// typing too. Text that isn't a number reads as 0 and so counts as too few.
void PublishReadingActivityController::takeAimCount(const QString& text, bool isEditing) {
    constexpr int least = 10, most = 100'000;
    const int count = correctNum(text).toInt();
    // The button closes the alert only for a number in range, so a wrong entry can be corrected.
    aimCountAlertView->isRightBtnAutoHidden = count >= least && count <= most;
    if (count > most) return ZQHUD::tipWithMessage("不得多于10万人");
    if (isEditing) return;
    if (count < least) return ZQHUD::tipWithMessage("不得少于10人");
    activityParam.minFinishPeople = QString::number(count);
    updateModelWithSettingType(ActivitySetting::TargetCount, activityParam.minFinishPeople + "人");
    keepChoice();
}

void PublishReadingActivityController::askForStartDate() {
    popViewHelper->handleDatePickerConfirmBlock = [this](const QDateTime&, const QString& day) {
        // With a plan the new day is taken over when its answer arrives, and the draft is saved
        // after that. Without one there is nothing to ask, so the day counts at once.
        if (plan)
            return void(
                getReadingActivityRewardsWithStartTime(day).then(this, [this](Nothing) { keepChoice(); }));
        activityParam.startTime = day;
        updateModelWithSettingType(ActivitySetting::StartDate, day);
        keepChoice();
    };
    const QDate earliest = QDate::fromString(PostActivityParam::tomorrow(), Qt::ISODate);
    popViewHelper->showBottomDatePickerWithDateString(activityParam.startTime, earliest.startOfDay());
}

// Needs planId to be set. Start, end and reward text change together when the answer is there, so
// the page doesn't show a new start beside the end date of another.
AsyncTask<> PublishReadingActivityController::getReadingActivityRewardsWithStartTime(const QString& day) {
    return showLoadingWhile(this,
                            postBusiness->getReadingActivityRewardsWithPlanId(activityParam.planId, day))
        .then(this, [this, day](const Ref<ActivityRewards>& answer) {
            activityParam.startTime = day;
            activityParam.endTime = answer->endTime;
            updateModelWithSettingType(ActivitySetting::StartDate, day);
            updateModelWithSettingType(ActivitySetting::EndDate, answer->endTime);
            showFooter(answer->rewards);
        });
}

// Changes the setting inside the shared row and redraws that row alone. The description and
// picture rows carry no ActivitySetting and are skipped, so TargetCount is found at row 2 and
// StartDate at row 3.
void PublishReadingActivityController::updateModelWithSettingType(ActivitySetting::Type type,
                                                                  const QString& subTitle) {
    const auto rows = postBusiness->model().value<CellViewModels>();
    for (int row = 0; row < rows.size(); ++row) {
        const auto setting = refIn<ActivitySetting>(rows[row]->model);
        if (!setting || setting->type != type) continue;
        setting->subTitle = subTitle;
        proxy->updateCellAtIndexPath({0, row});
    }
}

// Publishing

QString PublishReadingActivityController::whatIsMissing() const {
    const bool hasTitle = !activityParam.title.trimmed().isEmpty();
    if (!plan) return hasTitle ? "请选择一个读书计划！" : "请输入帖子内容！";
    if (!hasTitle) return "请输入活动标题！";
    return activityParam.content.trimmed().isEmpty() ? "请输入活动描述！" : "";
}

void PublishReadingActivityController::publishAction() {
    if (const QString missing = whatIsMissing(); !missing.isEmpty())
        return void(ZQHUD::alertWithMessage(missing));
    if (!isSignedInOrLogIn()) return;
    view()->endEditing();
    // The button is disabled during sending, so a second tap can't publish the same activity
    // again.
    disableWhile(navigationItem()->rightBarButtonItem(), sendFrom(this, draft, [this] { return send(); }))
        .then(this, [this](const Ref<PostActivityResult>& result) {
            tellSoon(result->sucTip());
            // Makes MyReadingActivityListVC load its list anew.
            NotificationCenter::shared().post(PostActivitySuccessNotification);
            leavePublished();
        });
}

// Nothing is published without its pictures. A failed upload has told of itself.
AsyncTask<Ref<PostActivityResult>> PublishReadingActivityController::send() {
    using Outcome = AsyncTask<Ref<PostActivityResult>>;
    // The bar is part of the id, so the same texts sent into two bars don't share one.
    activityParam.requestId = draft->requestId({activityParam.title, activityParam.content}) + '-' + barID;
    // Without a picture view the upload gets an empty map, and the post still follows from its
    // result.
    return uploadBusiness->uploadImageData(addPicView ? addPicView->getAllSelectedImages() : QVariantMap())
        .then(this,
              [this](const QString& addresses) {
                  activityParam.barId = barID;
                  activityParam.imgUrls = addresses;
                  return PostActivityBusiness::postActivityWithParam(activityParam);
              })
        .then(this, [this](const Ref<PostActivityResult>& result) {
            // A refused answer ends as cancelled, so the steps after success in publishAction
            // don't run and the page stays open with its texts.
            return isTaken(*result) ? Outcome::withValue(result) : Outcome::cancelled();
        });
}

// Else it says why not.
bool PublishReadingActivityController::isTaken(const PostActivityResult& result) {
    // Rejected words are marked in both texts. This doesn't decide the result, which depends on
    // message and code alone: a message with code 0 still counts as refused.
    if (!result.isIllegalWords.isEmpty())
        for (const Ref<ZQEXTextView>& input : {headerView->titleTextView, descTextView})
            input->setAttributedText(
                sensitiveWarningAttributeString(input->attributedText(), result.isIllegalWords));
    if (result.statusMessage.isEmpty() && result.statusCode == 0) return true;
    ZQHUD::alertWithMessage(result.statusMessage.isEmpty() ? "服务没有提供错误信息" : result.statusMessage);
    return false;
}

void PublishReadingActivityController::leavePublished() {
    UINavigationController* navigation = navigationController();
    // The user may have moved on during sending, and then the pages on the stack are left alone.
    if (!navigation || navigation->topViewController() != this) return;
    if (exitType == Back) return ZQRoute::route().popView(this);
    if (exitType != ToBar) return;
    openBarPage({.barId = barID});
    // Read after the bar page was opened, so the list that is set back contains it. A stack of
    // home, MyBarListVC, this page and the bar becomes home and the bar.
    UINavigationController::Pages pages = navigation->viewControllers();
    pages.removeIf([this](const Ref<UIViewController>& page) {
        return page == this || page->inherits("MyBarListVC"); // where the bar was chosen
    });
    navigation->setViewControllers(pages);
}

#include "moc_PublishReadingActivityController.cpp"
