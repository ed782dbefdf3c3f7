/*
 * Runs a page's build hooks in a fixed order and then follows what happens outside it: the
 * network's return, a new day, outdated content. An error of `business` is copied into the page's
 * own `error`, and `showError` turns it into a prompt over the page, a passing message or nothing.
 * The prompt's refresh button and the returning network both lead to `loadWhatFailed`. Silent
 * loads go through the mark `isOutdated`, which waits until the page is on screen.
 */
#include "app/ZQFramework/Controller/ZQViewController.h"

#include "app/ZQFramework/Controller/AdvertCaption.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Controller/SilentLoad.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/NewDay.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/Look.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/input/ByHand.h"

REGISTER_CLASS(ZQViewController)

namespace {
enum ErrorCode { NoNetwork = 3, WeakNetwork = 4, ServerFault = 200, NotFound = 404, LoginRefused = -1003 };

bool needsLogin(int code) { return code == Refusal::LoginExpired || code == LoginRefused; }
// Another try may mend it.
bool mayPass(const Error& error) {
    return error && error.code != ZQViewController::emptyResult && error.code != NotFound &&
           !needsLogin(error.code);
}

void setTokenInvalid(bool isInvalid) { UserDefaults::standard().set("userTokenInvalid", isInvalid); }

template <typename List>
List* listOf(const ZQViewController& page, const char* name) {
    // Lists are found by property name, so a page needs neither. A missing property or a view of
    // another type gives null.
    return hasProperty(page, name) ? qobject_cast<List*>(refIn<UIView>(page.valueForKey(name)).get())
                                   : nullptr;
}
UITableView* tableOf(const ZQViewController& page) { return listOf<UITableView>(page, "tableView"); }
UICollectionView* gridOf(const ZQViewController& page) {
    return listOf<UICollectionView>(page, "collectionView");
}

// Whether the page's list has something to read.
bool hasRows(const ZQViewController& page) {
    if (UITableView* table = tableOf(page))
        for (int section = 0; section < table->numberOfSections(); ++section)
            if (table->numberOfRowsInSection(section) > 0) return true;
    if (UICollectionView* grid = gridOf(page))
        for (int section = 0; section < grid->numberOfSections(); ++section)
            if (grid->numberOfItemsInSection(section) > 0) return true;
    return false;
}

void loadFailedRows(UIScrollView* list) {
    LoadMoreFooter* footer = list ? LoadMoreFooter::of(list) : nullptr;
    // Only a footer whose last load failed starts again; otherwise each return of the network
    // would load further rows unasked.
    if (footer && footer->hasFailed()) footer->beginRefreshing();
}
}

bool isPromptInServersWords(const Error& error) {
    // These codes never use the server's message: 404, for example, keeps its fixed text even when
    // a message came with it.
    static const QList<int> worded{ZQViewController::emptyResult, NoNetwork, WeakNetwork, ServerFault,
                                   NotFound};
    return error.domain == ZQAPI::domain && error.code > 0 && !needsLogin(error.code) &&
           !worded.contains(error.code) && !error.message.isEmpty();
}

// Does nothing at first, so that it can be called before another function is put in its place.
constinit PassingMessage showPassingMessage = [](const QString&) {};
constinit WaitingSign showWaitingSign = [](UIViewController&, const AsyncTask<>&) {};

void tellFailure(const Error& error) {
    if (error.code == URLError::Cancelled || error.message.isEmpty() || SilentLoad::isSo()) return;
    LogInfo("Told: %1", error);
    showPassingMessage(error.message);
}

ZQViewController::~ZQViewController() { LogVerbose("%1(%2)", className(), static_cast<const void*>(this)); }

void ZQViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    // Reset before the hooks run: what a page sets here before its view is loaded gets lost.
    noCareAD = allHideAD = false;
    ADoffsetY = 0;
    enableInteractiveGesture();
    buildData();
    buildUI();
    // Needs the `business` that `buildData` may have made. The notifications are followed last,
    // when the page is complete.
    buildErrorHandler();
    buildAccessbility();
    followTheWorld();
}

void ZQViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    showAdvertImageViewWithOffestY();
}

void ZQViewController::viewDidAppear(bool animated) {
    UIViewController::viewDidAppear(animated);
    // Catches up on a silent load that had to wait while the page was off screen.
    loadIfOutdated();
}

void ZQViewController::viewWillDisappear(bool animated) {
    UIViewController::viewWillDisappear(animated);
    hiddleAdvertImageView();
}

void ZQViewController::viewWillLayoutSubviews() {
    UIViewController::viewWillLayoutSubviews();
    layoutUI();
}

void ZQViewController::buildUI() {
    if (UIView* background = navigationBarBackground())
        background->setBackgroundColor(ZQNavigationBarBackground::color);
    view()->setBackgroundColor(Look::background());
}

void ZQViewController::buildErrorHandler() {
    if (business) {
        // Since the business's error is mirrored in the page's own, a page without a business can
        // set `error` itself and gets the same treatment.
        observe(business.get(), "error", this, [this](const QVariant& now) { setError(now.value<Error>()); });
        // Unlike `loadSilently`, this loads at once, whether or not the page is on screen or
        // allows silent loads.
        connect(business.get(), &ZQBusiness::contentIsOutdated, this, [this] { loadData({}); });
    }
    observe(this, "error", this, [this](const QVariant& now) { showError(now.value<Error>()); });
}

void ZQViewController::buildAccessbility() { view()->accessibilityLabel = "root"; }

// Loading without being asked

void ZQViewController::followTheWorld() {
    auto& center = NotificationCenter::shared();
    center.addObserver(this, NetworkDidReturnNotification, [this](const Notification&) {
        // An error that may pass is retried openly from where it failed, even on pages without
        // `mayLoadSilently`. Otherwise the page only loads silently, if it allows that.
        mayPass(error()) ? loadWhatFailed() : loadSilently();
        loadFailedRows(tableOf(*this));
        loadFailedRows(gridOf(*this));
    });
    for (const QString& news : {NewDayNotification, ContentIsOutdatedNotification})
        center.addObserver(this, news, [this](const Notification&) { loadSilently(); });
}

void ZQViewController::loadSilently() {
    // A page that doesn't allow silent loads gets no mark, and the next call then does nothing.
    isOutdated = mayLoadSilently;
    loadIfOutdated();
}

void ZQViewController::loadIfOutdated() {
    // The mark stays when the page is hidden or read on, so `viewDidAppear` can try again.
    if (!isOutdated || !isOnScreen() || isReadOn()) return;
    // Cleared before loading, so that a call from within `loadData` doesn't start a second load.
    isOutdated = false;
    // Both objects hold until the function ends and so surround `loadData`. `showError` and
    // `tellFailure` ask `SilentLoad` whether to keep quiet.
    const ByHand byHand(false);
    const SilentLoad silently;
    loadData({});
}

// Prompts

// A failure that another try may mend doesn't cover what somebody is reading.
QString ZQViewController::passingMessage(const Error& error) {
    if (!error || error.code == emptyResult || needsLogin(error.code)) return {};
    if (!view()->window() || !hasRows(*this)) return {};
    // This has an effect too: if the page has no prompt of its own, `commonPrompt` writes the
    // token mark, here as valid, since login errors have returned above.
    const ZQPromptMetadata said = promptFor(error.code);
    // A null string means that the prompt is to be shown; the caller tests for null, not for
    // empty.
    return said.button.triesAgain ? said.promptContent : QString();
}

void ZQViewController::showError(const Error& error) {
    // Clears the error where it came from, since clearing the business's also clears the page's.
    // That runs `showError` again without an error, which removes the prompt.
    const auto forget = [this] { business && business->error() ? business->setError({}) : setError({}); };
    const bool isPrompted = prompt && prompt->superview();
    // With a prompt already up, even a silent failure goes on to the steps below.
    if (SilentLoad::isSo() && mayPass(error) && !isPrompted) return forget();
    if (const QString message = passingMessage(error); !message.isNull()) {
        showPassingMessage(message);
        return forget();
    }
    if (error) return showPromptViewForPromptType(error.code);
    // Without an error, a later login no longer needs to load this page.
    awaitedLogin.cancel();
    if (prompt) prompt->removeFromSuperview();
}

ZQPromptView* ZQViewController::promptView() {
    if (!prompt) {
        prompt = UINib::view<ZQPromptView>("ZQPromptView", this);
        prompt->setHidden(true);
    }
    // `showError` takes the prompt out of the view but keeps the object, so it may have to be
    // added again.
    if (prompt->superview() != view()) view()->addSubview(prompt);
    return prompt.get();
}

void ZQViewController::showPromptViewForPromptType(int code) {
    if (prompt) prompt->removeFromSuperview(); // it comes to the front, without its earlier constraints
    promptView()->setHidden(false);
    prompt->pinEdges(view(), promptEdgeInsets);

    ZQPromptMetadata metadata = promptFor(code);
    // Only for failures of the connection itself. The observer in `followTheWorld` loads again
    // when the network is back.
    if (error().domain == URLError::domain && mayPass(error())) awaitNetwork();
    if (metadata.button.action)
        metadata.button.action = [page = QPointer(this), action = metadata.button.action] {
            if (page) action();
        };
    prompt->setMetadata(metadata);
}

ZQPromptMetadata ZQViewController::promptFor(int code) {
    const ZQPromptMetadata own = promptMetadataForError(code);
    // A page's own prompt replaces everything in `commonPrompt`. For a login error that includes
    // posting the logout and waiting for the login.
    return own.saysNothing() ? commonPrompt(code) : own;
}

ZQPromptMetadata ZQViewController::commonPrompt(int code) {
    setTokenInvalid(needsLogin(code));
    if (needsLogin(code)) return loginPrompt();

    switch (code) {
    case WeakNetwork:
        return {"network_broken", "网络质量太差，请稍后重试", refreshAnswer()};
    case ServerFault:
        return {"network_server_error", "抱歉，服务器故障，请稍后重试", refreshAnswer()};
    case NotFound:
        // Has no button and so nothing to try again: `passingMessage` gives null, and the prompt
        // covers even a page with rows.
        return {"blank_404", "抱歉，页面找不到了"};
    default:
        // `NoNetwork` has no case of its own and comes here. It is not among the codes told in the
        // server's words, so it gets the text about the connection.
        if (isPromptInServersWords(error())) return {"blank_404", error().message, refreshAnswer()};
        return {"network_none", "连接失败，请检查你的网络", refreshAnswer()};
    }
}

ZQPromptMetadata ZQViewController::loginPrompt() {
    auto& center = NotificationCenter::shared();
    center.post(UserNeedLogoutNotification);
    // Each login error replaces the earlier wait, so that one login leads to one load.
    awaitedLogin.cancel();
    awaitedLogin = center.addObserver(this, UserDidLoginNotification,
                                      [this](const Notification&) { tokenAfterLoginresetData(); });
    return {"login_first", "请重新登录", {"登录", [] { openLoginPage(); }}};
}

Answer ZQViewController::refreshAnswer() {
    // The `true` marks an answer that tries again, which is what `passingMessage` looks for.
    return {"刷新", [this] { loadWhatFailed(); }, true};
}

// With the cursor of the failed load, a list goes on where it broke off. Without a business it
// starts from the beginning.
void ZQViewController::loadWhatFailed() { loadData(business ? business->failedCursor() : QVariant()); }

void ZQViewController::tokenAfterLoginresetData() {
    setTokenInvalid(false);
    loadData({});
}

// Around the content

UIView* ZQViewController::navigationBarBackground() {
    if (!ZQNavigationBarBackground::suits(*this)) return nullptr;
    loadViewIfNeeded(); // which may ask for it already
    // Checked only after loading, because `buildUI` calls this method too and may have made the
    // strip meanwhile. An earlier check would lead to a second one.
    if (barBackground) return barBackground.get();
    barBackground = ZQNavigationBarBackground::addTo(*this);
    UIView* line = shadowView();
    barBackground->addSubview(line);
    NSLayoutConstraint::activate({line->leftAnchor() == barBackground->leftAnchor(),
                                  line->rightAnchor() == barBackground->rightAnchor(),
                                  line->bottomAnchor() == barBackground->bottomAnchor(),
                                  line->heightAnchor() == Look::hairline});
    return barBackground.get();
}

UIView* ZQViewController::shadowView() {
    // A page may ask for the line before the strip exists; the same view is put into the strip
    // later.
    if (!barShadow) barShadow = make<UIView>();
    return barShadow.get();
}

void ZQViewController::showAdvertImageViewWithOffestY() {
    // `allHideAD` goes before `noCareAD`: with both set, the caption is hidden when the page
    // appears and left alone when it goes.
    if (allHideAD || !AdvertCaption::isSwitchedOn()) return AdvertCaption::hide();
    if (!noCareAD) AdvertCaption::show(ADoffsetY);
}

void ZQViewController::hiddleAdvertImageView() {
    if (!noCareAD) AdvertCaption::hide();
}

#include "moc_ZQViewController.cpp"
