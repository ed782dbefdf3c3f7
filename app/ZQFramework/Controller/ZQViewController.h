#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Controller/ZQPromptView.h"
#include "platform/ui/UIViewController.h"

// The base of all pages: gives them the order in which they build themselves, the look that they share, and
// a prompt for each error of their business.
//
// The view of a pushed page begins below the navigation bar, unless the page says
// extendedLayoutIncludesOpaqueBars. That of a tab begins at the top of the screen.
class ZQViewController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<ZQBusiness>, business) // its error is followed when it is set in buildData or earlier
    OBSERVED(Error, error, setError)
    FIELD(UIEdgeInsets, promptEdgeInsets)
public:
    static constexpr int emptyResult = ZQBusiness::emptyResult;

    ~ZQViewController() override;

    // Called in this order when the view has been loaded. Overrides call the base's first.
    virtual void enableInteractiveGesture() {}
    virtual void buildData() {}
    virtual void buildUI();
    virtual void buildErrorHandler();
    virtual void buildAccessbility();

    virtual void layoutUI() {}                           // on every layout
    virtual void loadData(const QVariant& /*cursor*/) {} // without a cursor from the start
    virtual void handleRecoveryButtonEvent(QObject* /*sender*/) {}

    // Prompts. A page says what it has to say of an error itself; where it says nothing, all pages say the
    // same.
    virtual void showPromptViewForPromptType(int code);
    virtual ZQPromptMetadata promptMetadataForError(int /*code*/) { return {}; }
    Answer refreshAnswer(); // "刷新", which loads what has failed
    virtual void loadWhatFailed();
    virtual void tokenAfterLoginresetData();
    ZQPromptView* promptView(); // in the page's view; hidden until it has something to say

    // Loads anew without a sign: at once, or else when the page is seen again and nobody has read on in it.
    // For pages that say mayLoadSilently; the others stay as they are.
    void loadSilently();

    // Lies behind the navigation bar, which has no background of its own. Null for a page without such a bar.
    virtual UIView* navigationBarBackground();
    UIView* shadowView(); // the hairline at its lower edge, clear until it is given a colour

    virtual void showAdvertImageViewWithOffestY();
    virtual void hiddleAdvertImageView();

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void viewWillLayoutSubviews() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::LightContent; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskPortrait; }

protected:
    // Set in the build hooks of a page whose loadData({}) loses nothing that somebody has chosen, written,
    // searched or read on to, and sends nothing. It loads silently when the network returns, on a new day,
    // and when the server has refused a deed because it was done or has ended: an open page is true.
    bool mayLoadSilently = false;
    virtual bool isReadOn() { return false; } // so far that a load from the start would lose the place
    void loadIfOutdated();

    // About the advert caption; set in the build hooks.
    bool noCareAD = false;  // the page neither shows it nor hides it when leaving
    bool allHideAD = false; // the page hides it
    double ADoffsetY = 0;   // room for a bar at the bottom

private:
    void showError(const Error& error);
    QString passingMessage(const Error& error);
    ZQPromptMetadata promptFor(int code); // the page's own, or else that of all pages
    ZQPromptMetadata commonPrompt(int code);
    ZQPromptMetadata loginPrompt();

    void followTheWorld();

    bool isOutdated = false;
    Ref<UIView> barBackground;
    Ref<UIView> barShadow;
    Ref<ZQPromptView> prompt;
    Subscription awaitedLogin;
};
