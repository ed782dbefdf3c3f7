/*
 * Offers the actions on a plan and carries them out. showBelow builds the rows from the plan's
 * state, and the chosen index picks the action stored with the row. New texts and a new picture
 * end in the same saving method, which changes the plan's record once the server has agreed and
 * passes it to the business and the plan manager. A picture gets there in steps: source, picker,
 * crop, encoding, upload. Quitting runs through a card that is kept between showings, and ends by
 * leaving the page and posting a notification.
 */
#include "app/ReadingPlan/Detail/PlanDetailMenu.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Detail/ReadPlanEditView.h"
#include "app/ReadingPlan/Start/TimeSettingBusiness.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/UINib.h"

PlanDetailMenu::~PlanDetailMenu() {
    // The card would otherwise stay up with nobody to receive its confirmation.
    if (exitPlanView) exitPlanView->hide();
}

void PlanDetailMenu::showBelow(UIView* button) {
    const Ref<PlanDetail> plan = business->plan();
    QList<ZQBookShelfMenuController::Item> items;
    // The indexes of the new menu begin at 0 again, so actions of an earlier one must be gone.
    actions.clear();
    // Row and action are added together, which keeps their indexes equal whichever rows are left
    // out. "退出计划" is index 3 for the owner of an unfinished plan and 2 for others, who have no
    // edit row.
    const auto add = [&](const QString& title, const QString& icon, const Block& action) {
        items.append({title, icon});
        actions << action;
    };
    if (plan->isOwner == 1) add("编辑计划", "ReadPlan_editWhite", [this] { editIntroductionAction(); });
    add("计划说明", "ReadPlan_explainWhite", PlanPage::showInstructions);
    add("分享计划", "ReadPlan_shareWhite", [this] { shareReadPlanDetail(); });
    if (plan->status != PlanDetail::Finished) add("退出计划", "ReadPlan_eixtWhite", [this] { exitPlan(); });
    popoverController = ZQBookShelfMenuController::showBelow(button, items, this);
}

void PlanDetailMenu::didSelectMenuIndex(int index) {
    // The menu is closed first, since the action may put up a card, a sheet or a page of its own.
    popoverController->dismissPopover(true);
    actions.at(index)();
}

void PlanDetailMenu::editIntroductionAction() {
    const auto card = ReadPlanEditView::withTexts(business->plan()->name, business->plan()->desc);
    // The plan's id is part of the key, so texts begun for one plan don't turn up in another's
    // card. Plan 42 has "planTextsDraft 42 title" and "planTextsDraft 42 detail".
    const QString key = QString("planTextsDraft %1 ").arg(business->plan()->planId);
    const QList<Ref<Draft>> texts{Draft::of(key + "title"), Draft::of(key + "detail")};
    if (texts[0]->isOnItsWay()) return; // the answer decides with what the card begins
    sentTexts.clear();                  // they are the card's again, which gives them up when it is cancelled
    keepEdit(texts[0], *card->inputTitleTextView);
    keepEdit(texts[1], *card->inputDetailTextView);
    connect(card.get(), &ReadPlanEditView::confirmed, this,
            [this, texts](const QString& name, const QString& desc) {
                const AsyncTask<> saving = modifyPlanIntroductionWithName(name, desc, {});
                // With one text empty neither draft is marked as sent, and both remain the open
                // card's.
                if (name.isEmpty() || desc.isEmpty()) return; // the card stays open
                sentTexts = texts;
                // Both drafts are given the request already started above. Calling the save inside
                // send would make one request for each text.
                for (const Ref<Draft>& text : texts)
                    text->send([&] { return saving; });
            });
    card->show();
}

AsyncTask<> PlanDetailMenu::modifyPlanIntroductionWithName(const QString& name, const QString& desc,
                                                           const QString& bgImageURL) {
    // An empty argument means that this part is not changed: the card sends no picture address,
    // and the upload sends no texts.
    const auto saving =
        TimeSettingBusiness::modifyReadPlanIntroduction(business->plan()->planId, name, desc, bgImageURL);
    // Tied to no object and holding the business by its own reference, so the record and the plan
    // manager are brought up to date even if the menu is gone when the answer comes.
    showLoadingWhile(&page, saving).then(nullptr, [=, business = business](Nothing) {
        const Ref<PlanDetail> plan = business->plan();
        if (!name.isEmpty()) plan->name = name;
        if (!desc.isEmpty()) plan->desc = desc;
        if (!bgImageURL.isEmpty()) plan->imgUrl = bgImageURL;
        business->setModel(QVariant::fromValue(plan));
        ZQReaderPlanManager::sharedReaderPlanManager().updateReadPlanByPlanDetail(*plan);
    });
    // The request itself is returned, not the step that follows it, so the drafts depend on the
    // server's outcome alone.
    return saving;
}

void PlanDetailMenu::modifyPlanBGImage() {
    askOnSheet(this, {},
               {{"相册", [this] { selectImageFrom(UIImagePickerController::SavedPhotosAlbum); }},
                {"拍照", [this] { selectImageFrom(UIImagePickerController::Camera); }},
                {"取消"}});
}

void PlanDetailMenu::selectImageFrom(UIImagePickerController::SourceType source) {
    if (!UIImagePickerController::isSourceTypeAvailable(source))
        return void(ZQHUD::alertWithMessage("您的设备不支持拍照"));
    const auto picker = make<UIImagePickerController>();
    picker->delegate = this;
    page.presentViewController(picker, true);
}

void PlanDetailMenu::imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) {
    // The crop page waits until the picker has gone, because a controller can't present another
    // while its last one is still being dismissed. The menu may disappear during that animation,
    // hence the weak pointer.
    page.dismissViewController(true, [menu = QPointer(this), image] {
        if (!menu) return;
        const auto crop = make<CropViewController>(image);
        crop->delegate = menu.get();
        menu->page.presentViewController(crop, true);
    });
}

void PlanDetailMenu::cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF&) {
    page.dismissViewController(true, [menu = QPointer(this), image] {
        if (menu) menu->upload(image);
    });
}

// The upload tells of its failure itself.
void PlanDetailMenu::upload(const UIImage& picture) {
    const Ref<ZQHUD> hud = ZQHUD::loadingWithMessage("图片正在上传，请稍候...", page.view());
    // Scaling and compressing a photo takes long enough to freeze the page, so it is done in the
    // background on a copy that needs nothing from the menu.
    const auto encoding = AsyncTask<QByteArray>::on(Queue::background(), [picture] {
        return scaleToLimitSize2(picture, {750, 500}).jpegData(0.9);
    });
    const auto sending = encoding.onMainThread().then(this, [this](const QByteArray& jpeg) {
        return uploadBusiness->upLoadMutableImageData({{"planDetailBGImage.jpg", jpeg}}, "readplan");
    });
    keepWhile(&page, sending)
        .continueWith(this, [this, hud, encoding](const AsyncTask<BarUpLoadImageBusiness::Records>& upload) {
            // Reached after a failure too, so that the loading message doesn't stay on the screen.
            hud->hide(true);
            if (!upload.succeeded() || upload.result().isEmpty()) return;
            const QString address = upload.result().first()->path;
            // The bytes just sent are stored under their new address, so showing the picture needs
            // no download. A successful upload implies that the encoding has a result.
            ImageCache::shared().store(encoding.result(), address);
            modifyPlanIntroductionWithName({}, {}, address);
        });
}

void PlanDetailMenu::shareReadPlanDetail() {
    const Ref<PlanDetail> plan = business->plan();
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Plan;
    info->imageURL = plan->imgUrl;
    info->image = UIImage::imageNamed("AppIcon60x60");
    info->title = plan->name;
    info->summary = plan->desc;
    info->routeInfo->planId = QString::number(plan->planId);
    SharePopupController::shareController().shareWithInfo(info, &page);
}

void PlanDetailMenu::exitPlan() {
    // Whoever owns an activity of the plan is turned away before any card is made.
    if (business->plan()->isPlanActivityOwener == 1)
        return ZQHUD::tipWithMessage("您创建了活动，无法退出读书计划哦");
    // Made once and reused. Connecting it again at each showing would send the request several
    // times for one confirmation.
    if (!exitPlanView) {
        exitPlanView = UINib::view<ExitPlanPopView>("ExitPlanPopView");
        connect(exitPlanView.get(), &ExitPlanPopView::confirmed, this,
                &PlanDetailMenu::quitPlanWithReasonIds);
        keepEdit(Draft::of("exitPlanDraft"), *exitPlanView->textView);
    }
    exitPlanView->show();
}

void PlanDetailMenu::quitPlanWithReasonIds(const QString& reasonIds, const QString& reasonOther) {
    const Ref<PlanDetail> plan = business->plan();
    // The answer is handled even when the page has been closed meanwhile: the notification and the
    // message still go out, and just the parts that need the menu are skipped. The captured plan
    // keeps the record alive for the notification.
    coverScreenWhile(&page, ReadPlanDetailBusiness::quitReadPlanWithId(plan->planId, reasonIds, reasonOther))
        .continueWith(nullptr, [menu = QPointer(this), plan](const AsyncTask<>& quitting) {
            if (menu) menu->exitPlanView->hide();
            if (quitting.error()) ZQHUD::tipWithMessage(quitting.takeError().message);
            // A request that ended without success leaves the user on the page, with the plan
            // untouched.
            if (!quitting.succeeded()) return;
            if (menu) ZQRoute::route().dismissView(&menu->page);
            NotificationCenter::shared().post(ExitReadPlanSuccessNotification, plan.get());
            ZQHUD::tipWithMessage("已退出此计划");
        });
}
