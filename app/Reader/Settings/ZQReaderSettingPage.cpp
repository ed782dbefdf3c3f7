/*
 * Gives a settings page its own back button and a dark, opaque navigation bar. The button is made
 * once, when the view loads, while the bar is set at each appearance, because it belongs to the
 * navigation controller and is shared with the other pages on its stack.
 */
#include "app/Reader/Settings/ZQReaderSettingPage.h"

#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQReaderSettingPage)

void ZQReaderSettingPage::viewDidLoad() {
    ZQViewController::viewDidLoad();
    allHideAD = true;
    if (UIView* background = navigationBarBackground()) background->setHidden(true);
    navigationItem()->setLeftBarButtonItem(make<UIBarButtonItem>(UINib::view("ZQReaderBackButton", this)));
}

// The swipe back is off, because what was chosen on a page counts with its back button.
void ZQReaderSettingPage::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    UINavigationController* navigation = navigationController();
    // A page shown outside a navigation controller has no bar to colour and no swipe to turn off.
    if (!navigation) return;
    navigation->navigationBar()->setBackgroundImage(imageWithColor({40, 44, 51}));
    navigation->navigationBar()->backgroundView()->setAlpha(1);
    navigation->interactivePopGestureRecognizer()->setEnabled(false);
}

#include "moc_ZQReaderSettingPage.cpp"
