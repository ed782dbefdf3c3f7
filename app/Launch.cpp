/*
 * Brings up the application's window and shows in it what a link or a layout name asks for. start
 * has to come first, because the window that openScreen and showLayout use is made in the callback
 * it gives to launch. A link becomes a controller, receives its parameters by key and is then
 * pushed or made the root. waitUntilIdle uses no member and can follow any of these to let the
 * screen come to rest.
 */
#include "app/Launch.h"

#include "platform/core/Activity.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/ui/LayoutFile.h"
#include "platform/ui/LayoutPreview.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIStoryboard.h"

#include <QElapsedTimer>
#include <QFileInfo>

namespace {
constexpr double quietTime = 0.3; // seconds without anything to do

// "sb://Storyboard/Identifier", "sb://Storyboard" for its first screen, "xib://Class" and "code://Class".
Ref<UIViewController> controllerFor(const QString& link) {
    const QString kind = link.section("://", 0, 0), name = link.section("://", 1);
    if (kind == "xib" || kind == "code")
        return Classes::named(name) ? Classes::make<UIViewController>(name) : nullptr;
    const UIStoryboard storyboard(name.section('/', 0, 0));
    if (kind != "sb" || !storyboard.exists()) return nullptr;
    return name.contains('/') ? storyboard.instantiateViewController(name.section('/', 1))
                              : storyboard.instantiateInitialViewController();
}
}

void Launch::start() {
    UIApplication::sharedApplication().launch({}, [this] {
        window = make<UIWindow>();
        const QString storyboard = Bundle::info("UIMainStoryboardFile").toString();
        window->setRootViewController(UIStoryboard(storyboard).instantiateInitialViewController());
        window->makeKeyAndVisible();
    });
}

bool Launch::openScreen(const QString& link, const QVariantMap& parameters) {
    const Ref<UIViewController> page = controllerFor(link);
    if (!page) return false;
    // Set before the page is shown, so that it finds them when it builds its content.
    for (auto parameter = parameters.begin(); parameter != parameters.end(); ++parameter)
        page->setValueForKey(parameter.value(), parameter.key());
    auto* navigation = qobject_cast<UINavigationController*>(window->rootViewController());
    // A navigation controller cannot be pushed onto another one, so such a page replaces the root,
    // as does any page when the root is no navigation controller.
    if (navigation && !qobject_cast<UINavigationController*>(page.get()))
        navigation->pushViewController(page, false);
    else
        window->setRootViewController(page);
    return true;
}

bool Launch::openBook(const QString& path) {
    const auto delegate = UIApplication::sharedApplication().delegate();
    return delegate && delegate->openURL(QUrl::fromLocalFile(path), {});
}

// A name, or the path of a file that lies elsewhere.
bool Launch::showLayout(const QString& text) {
    const QFileInfo file(text);
    // The folder must be known before the preview looks for the layout by its bare name: for
    // "layouts/Page.xib" that is "Page".
    if (file.exists()) LayoutFile::addFolder(file.absolutePath());
    const Ref<UIViewController> page = layoutPreview(file.exists() ? file.completeBaseName() : text);
    if (page) window->setRootViewController(page);
    return bool(page);
}

bool Launch::waitUntilIdle(double seconds) {
    QElapsedTimer time, quiet;
    time.start();
    quiet.start();
    while (time.nsecsElapsed() * 1e-9 < seconds) {
        // Any unrest starts the quiet time anew, so true needs more than 0.3 seconds of unbroken
        // rest. With zero seconds the loop never runs and the answer is false.
        if (!UIScreen::mainScreen().settle(0.1) || Activity::isUnderWay()) quiet.restart();
        if (quiet.nsecsElapsed() * 1e-9 > quietTime) return true;
    }
    return false;
}
