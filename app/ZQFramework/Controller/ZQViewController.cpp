#include "app/ZQFramework/Controller/ZQViewController.h"

#include "app/ZQFramework/Controller/AdvertCaption.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/Look.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UITableView.h"

REGISTER_CLASS(ZQViewController)

namespace {
enum ErrorCode {
    WeakNetwork = 4,
    ServerFault = 200,
    NotFound = 404,
    LoginExpired = 10003,
    LoginRefused = -1003
};

const QString refreshTitle = "刷新";

bool needsLogin(int code) { return code == LoginExpired || code == LoginRefused; }

void setTokenInvalid(bool isInvalid) { UserDefaults::standard().set("userTokenInvalid", isInvalid); }

// Whether the page's list has something to read.
bool hasRows(const ZQViewController& page) {
    const auto list = [&page](const char* name) {
        return hasProperty(page, name) ? refIn<UIView>(page.valueForKey(name)) : nullptr;
    };
    if (auto* table = qobject_cast<UITableView*>(list("tableView").get()))
        for (int section = 0; section < table->numberOfSections(); ++section)
            if (table->numberOfRowsInSection(section) > 0) return true;
    if (auto* grid = qobject_cast<UICollectionView*>(list("collectionView").get()))
        for (int section = 0; section < grid->numberOfSections(); ++section)
            if (grid->numberOfItemsInSection(section) > 0) return true;
    return false;
}

// The page's own, or the one that holds for all pages.
ZQPromptMetadata promptFor(ZQViewController& page, int code) {
    const auto part = [&](ZQViewController::PromptPart which) {
        return page.promptValueOnPromptType(code, which);
    };
    const ZQPromptMetadata own{part(ZQViewController::PromptImage), part(ZQViewController::PromptText),
                               part(ZQViewController::PromptButtonTitle),
                               part(ZQViewController::PromptButtonColor)};
    const bool hasOwn = !own.imageName.isNull() || !own.promptContent.isNull() || !own.buttonTitle.isNull();
    return hasOwn ? own : page.promptMetadataForError(code);
}

// A failure that another try may mend doesn't cover what somebody is reading.
QString passingMessage(ZQViewController& page, const Error& error) {
    if (!error || error.code == ZQBusiness::emptyResult || needsLogin(error.code)) return {};
    if (!page.view()->window() || !hasRows(page)) return {};
    const ZQPromptMetadata prompt = promptFor(page, error.code);
    return prompt.buttonTitle == refreshTitle ? prompt.promptContent : QString();
}
}

constinit PassingMessage showPassingMessage = [](const QString&) {};

ZQViewController::~ZQViewController() { LogVerbose("%1(%2)", className(), static_cast<const void*>(this)); }

void ZQViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    noCareAD = allHideAD = false;
    ADoffsetY = 0;
    enableInteractiveGesture();
    buildData();
    buildUI();
    buildErrorHandler();
    buildAccessbility();
}

void ZQViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    showAdvertImageViewWithOffestY();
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
        observe(business.get(), "error", this, [this](const QVariant& now) { setError(now.value<Error>()); });
        connect(business.get(), &ZQBusiness::contentIsOutdated, this, [this] { loadData({}); });
    }
    observe(this, "error", this, [this](const QVariant& now) { showError(now.value<Error>()); });
}

void ZQViewController::buildAccessbility() { view()->accessibilityLabel = "root"; }

// Prompts

void ZQViewController::showError(const Error& error) {
    if (const QString message = passingMessage(*this, error); !message.isNull()) {
        showPassingMessage(message);
        return business && business->error() ? business->setError({}) : setError({});
    }
    if (error) return showPromptViewForPromptType(error.code);
    awaitedLogin.cancel();
    if (prompt) prompt->removeFromSuperview();
}

ZQPromptView* ZQViewController::promptView() {
    if (!prompt) {
        prompt = UINib::view<ZQPromptView>("ZQPromptView", this);
        prompt->setHidden(true);
    }
    if (prompt->superview() != view()) view()->addSubview(prompt);
    return prompt.get();
}

void ZQViewController::showPromptViewForPromptType(int code) {
    if (prompt) prompt->removeFromSuperview(); // it comes to the front, without its earlier constraints
    promptView()->setHidden(false);
    prompt->pinEdges(view(), promptEdgeInsets);

    ZQPromptMetadata shown = promptFor(*this, code);
    if (!shown.actionHandler) shown.actionHandler = promptAction();
    prompt->setMetadata(shown);
}

ZQPromptMetadata ZQViewController::promptMetadataForError(int code) {
    setTokenInvalid(needsLogin(code));
    if (needsLogin(code)) return loginPrompt();

    const auto saying = [this](const QString& image, const QString& text, const QString& button) {
        return ZQPromptMetadata::metadataWithImage(image, text, button, promptAction());
    };
    switch (code) {
    case WeakNetwork:
        return saying("network_broken", "网络质量太差，请稍后重试", refreshTitle);
    case ServerFault:
        return saying("network_server_error", "抱歉，服务器故障，请稍后重试", refreshTitle);
    case NotFound:
        return saying("blank_404", "抱歉，页面找不到了", "");
    default:
        return saying("network_none", "连接失败，请检查你的网络", refreshTitle);
    }
}

ZQPromptMetadata ZQViewController::loginPrompt() {
    auto& center = NotificationCenter::shared();
    center.post(UserNeedLogoutNotification);
    awaitedLogin.cancel();
    awaitedLogin = center.addObserver(this, UserDidLoginNotification,
                                      [this](const Notification&) { tokenAfterLoginresetData(); });
    return ZQPromptMetadata::metadataWithImage("login_first", "请重新登录", "登录", [](UIButton*) {
        ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQLoginController");
    });
}

ZQPromptMetadata::Action ZQViewController::promptAction() {
    return [page = QPointer(this)](UIButton* button) {
        if (page) page->startPromptEvent(button);
    };
}

void ZQViewController::startPromptEvent(UIButton* button) {
    if (button->title() == refreshTitle) loadData(business ? business->failedCursor() : QVariant());
}

void ZQViewController::tokenAfterLoginresetData() {
    setTokenInvalid(false);
    loadData({});
}

// Around the content

UIView* ZQViewController::navigationBarBackground() {
    if (!ZQNavigationBarBackground::suits(*this)) return nullptr;
    loadViewIfNeeded(); // which may ask for it already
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
    if (!barShadow) barShadow = make<UIView>();
    return barShadow.get();
}

void ZQViewController::showAdvertImageViewWithOffestY() {
    if (allHideAD || !AdvertCaption::isSwitchedOn()) return AdvertCaption::hide();
    if (!noCareAD) AdvertCaption::show(ADoffsetY);
}

void ZQViewController::hiddleAdvertImageView() {
    if (!noCareAD) AdvertCaption::hide();
}

#include "moc_ZQViewController.cpp"
