/*
 * Connects the reader's buttons, keys and wheel to the objects that do the work, such as search,
 * purchase, settings and speech. connectButtons() reads the bars' buttons and these objects, so
 * they must exist before it runs. The back button and the last step of leaveInnermost() meet in
 * goBackBtnClicked(), where training and SerialFollowing can hold up the closing. gotoBookStore()
 * closes the reader without asking either.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Actions/ReaderActions.h"
#include "app/Reader/Actions/ReaderPurchase.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Pages/PageTurnInput.h"
#include "app/Reader/Search/ReaderSearch.h"
#include "app/Reader/Serial/SerialFollowing.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ReaderSettings.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Reader/Speech/ReaderSpeech.h"
#include "app/Reader/Training/ReaderTraining.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/input/DeskKeys.h"

namespace {

void downloadFonts() {
    ZQGlobal::setShouldAutoDownloadFont(true);
    showWithTitle("后台任务已添加", "您可到“设置-其他更多设置-字体”页面更换您喜欢的字体");
    ZQReaderFontManager::sharedManager().startAutoDownloadTask();
}

void tellWhereFontsAre() { showWithTitle("您可到“设置-其他更多设置-字体”页面下手动下载您喜欢的字体", {}); }
}

void ZQReaderViewController::connectButtons() {
    setWayOut(*view(), this, [this] { leaveInnermost(); });
    // Takes a method or a lambda as the action, and passes over a button that is null, so a bar
    // can do without some of them.
    const auto onTap = [this](const Ref<UIButton>& button, auto action) {
        if (button) button->addTarget(this, action, UIControl::TouchUpInside);
    };
    const ZQReaderTopToolbar& top = *controls->topToolBar;
    onTap(top.backBtn, &ZQReaderViewController::goBackBtnClicked);
    onTap(top.bookmarkBtn, &ZQReaderViewController::bookmarkBtnClicked);
    onTap(top.searchBtn, [this] { search->searchBtnClicked(); });
    onTap(top.moreOptionsBtn, [this] { training->moreOptionsBtnClicked(); });
    onTap(top.buyBtn, [this] { purchase->payBtnClicked(); });
    onTap(top.followBtn, [this] { actions->followBtnClicked(); });
    onTap(top.bookBarBtn, [this] { actions->gotoBookBarAndPublish(); });
    onTap(top.shareBtn, [this] { actions->shareBtnClicked(); });
    purchase->willPay = [this] { controls->setHidden(true, true); };
    // The top bar and the pages are told separately, as neither passes the news on to the other
    // here.
    purchase->didOwn = [this] {
        controls->topToolBar->bookIsOwned();
        contentViewController->bookIsOwned();
    };

    connect(speech.get(), &ReaderSpeech::backBtnClicked, this, &ZQReaderViewController::goBackBtnClicked);

    const ZQReaderBottomView& bottom = *controls->bottomView;
    onTap(bottom.categoryBtn, [this] {
        drawer->showLeftView();
        addReaderClick("memuGetDirectory");
    });
    onTap(bottom.settingBtn, [this] { settings->showPanel(); });
    onTap(bottom.nightModeBtn, [this] { settings->toggleNightMode(); });
    onTap(bottom.commentBtn, [this] { actions->publishCommentBtnClicked(); });
    onTap(bottom.ttsButton, [this] { speech->ttsBtnClicked(); });
    onTap(controls->downloadFontTipBtn, &ZQReaderViewController::downloadFontTipBtnClicked);
}

// Goes from the innermost layer outwards and undoes one with each call, so the order of the tests
// matters. With the drawer open over visible bars and no speech or search, the first call closes
// the drawer, the second hides the bars and the third goes back.
void ZQReaderViewController::leaveInnermost() {
    if (search->closesPannelWithTouchOn(nullptr)) return;
    if (drawer->isLeftViewVisible()) return drawer->hideLeftView();
    if (speech->isPlayingTTS()) // its bars are left as by a tap beside them
        return controls->isHidden() ? speech->turnOffTTSBtnClicked() : speech->continueTTS();
    // While chapters are loading this step is skipped, so visible bars don't delay the way out.
    if (!controls->isHidden() && !contentViewController->isLoadingChapters())
        return controls->setHidden(true, true);
    goBackBtnClicked();
}

// The pages get no touches then.
bool ZQReaderViewController::keyPressed(QKeyEvent& event) {
    // With the search panel shown, only keys that PageTurnInput gives a side go straight to the
    // content view; other keys still take the base class's way.
    const bool turnsPage = search->isPannelShown() && PageTurnInput::sideForKey(event);
    return turnsPage ? contentViewController->contentView()->keyPressed(event)
                     : ZQBaseReaderViewController::keyPressed(event);
}

bool ZQReaderViewController::wheelTurned(const UIWheelEvent& event) {
    return search->isPannelShown() ? contentViewController->contentView()->wheelTurned(event)
                                   : ZQBaseReaderViewController::wheelTurned(event);
}

void ZQReaderViewController::goBackBtnClicked() {
    // Comes first, so that speech is stopped even if one of the questions below keeps the reader
    // open.
    speech->stopTTS();
    if (training->trainingEndTerminateAlert()) return;
    // The closing is handed over as a callback. If offerShelf() returns true, close() is left to
    // that callback; if it returns false, the reader closes at once.
    if (!SerialFollowing::offerShelf(*this, [this] { close(); })) close();
}

void ZQReaderViewController::gotoBookStore() {
    // Runs 0.4 seconds later, after close() below has been called. The lambda captures nothing, so
    // it doesn't depend on this controller still being there.
    mainQueueAfter(0.4, nullptr, [] {
        dismissCurrentShowingPopUpViewControllers();
        ZQRoute::route().popToBookStore();
    });
    training->leaveQuietly();
    close();
}

void ZQReaderViewController::buyBook() { purchase->payBtnClicked(); }
void ZQReaderViewController::showRechargeView() { purchase->showRechargeView(); }
void ZQReaderViewController::gotoBookBar() { actions->gotoBookBar(); }
void ZQReaderViewController::gotoBookBarAndPublish() { actions->gotoBookBarAndPublish(); }
void ZQReaderViewController::sendThisBook() { actions->sendThisBook(); }
void ZQReaderViewController::addThisBookToStrategy() { actions->addThisBookToStrategy(); }

void ZQReaderViewController::openBookDetailView(const QString& productId, const QString& saleId,
                                                int bookType) {
    actions->openBookDetailView(productId, saleId, bookType);
}

void ZQReaderViewController::bookmarkBtnClicked(UIControl* sender) {
    ZQEpubContentViewController& content = *contentViewController;
    // Kept from before the change, because the choice between adding and removing, the click's
    // name and the error message depend on it.
    const bool hadBookmark = content.hasBookmarkForCurPage();
    if (hadBookmark ? content.removeBookmarkForCurPage() : content.addBookmarkForCurPage())
        addReaderClick(QString(hadBookmark ? "delLable" : "addLable") + (sender ? "InColumn" : "InReading"));
    else
        ZQHUD::alertWithMessage(hadBookmark ? "书签删除失败" : "书签保存失败", view());
    // Asks the pages again instead of turning hadBookmark round, since after a failure the old
    // state still holds.
    curPageBookmarkStateChanged(content.hasBookmarkForCurPage());
    if (sender) controls->setHidden(true, true);
}

void ZQReaderViewController::downloadFontTipBtnClicked() {
    // The tip goes before the question is asked, so it is gone whatever the answer.
    controls->removeDownloadFontTip();
    // Both answers tell where the fonts are found; only the second also turns on the automatic
    // download and starts it.
    askInAlert(this, "在WiFi环境下我们会自动下载", {},
               {{"以后再说", tellWhereFontsAre}, {"自动下载", downloadFonts}});
}
