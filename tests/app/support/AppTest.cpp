#include "tests/app/support/AppTest.h"

#include "app/Reader/Fonts/FontData.h"
#include "app/Reader/Fonts/ZQReaderFont.h"
#include "app/Services/OpenBooks/Kernel/PDFDocument.h"
#include "app/Start/Launch.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Activity.h"
#include "platform/core/Bundle.h"
#include "platform/core/Clock.h"
#include "platform/core/Files.h"
#include "platform/core/PropertyList.h"
#include "platform/core/UserDefaults.h"
#include "platform/services/SystemFonts.h"
#include "platform/services/sound/SoundRecording.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/web/UIWebView.h"
#include "standin/StandIn.h"
#include "tests/app/support/Eyes.h"
#include "tests/app/support/Pictures.h"
#include "tests/app/support/SeenTips.h"
#include "tests/app/support/TestProcess.h"
#include "tests/core/BuildFolder.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QRegularExpression>

namespace {
// All of these last as long as the test's process.
std::optional<Launch> application;
// Stands in for the application's window in tests of single views. Once it exists, open() no
// longer launches the application.
Ref<UIWindow> bareWindow;
// Counts the calls in this process, those passed over included, and so tells live() which life it
// has before it.
int livesBegun = 0;
bool isKilled = false;
bool hasDrawn = false;

QString inTestFolder(const QString& name) { return TestProcess::current().folder + '/' + name; }

StandIn& newSeller() {
    // Made once and not deleted, so its destructor doesn't run while the process ends.
    static auto* seller = new StandIn(inTestFolder("world"));
    return *seller;
}

// Whatever host the application knows, also one that is added later.
void pointHostsTo(quint16 port, quint16 relayPort) {
    QString hosts = Files::read(Bundle::pathForResource("network-configure.plist")).value_or("");
    // This changes the messaging host as well, so the relay's port has to be put in afterwards.
    // With the ports 4000 and 4001, messaging goes to 4000 here and to 4001 in the next step.
    hosts.replace(QRegularExpression(R"(127\.0\.0\.1:\d+)"), "127.0.0.1:" + QString::number(port));
    hosts.replace(QRegularExpression(R"((<key>messaging</key>\s*<string>127\.0\.0\.1):\d+)"),
                  "\\1:" + QString::number(relayPort));
    Files::writeAtomically(inTestFolder("hosts.plist"), hosts.toUtf8());
    // Has to be set before the application reads its hosts, hence in the constructor and not in
    // launch().
    qputenv("VELMORA_HOSTS", inTestFolder("hosts.plist").toUtf8());
}

// Writing it into each new home would be half of what a start costs.
void lendPresetFont() {
    const QString name = "FZLTHK--GBK1-0", shared = buildFolder("fonts") + '/' + name;
    // The font is written once into the build folder, which the tests share, and each home gets
    // only a link to it.
    if (!QFile::exists(shared))
        Files::writeAtomically(shared, fontDataForTables(SystemFonts::shared().tablesOfFont(name)));
    // Changes nothing if the link exists, as in a later life on the same home.
    QFile::link(shared, ZQReaderFont::pathInFontFolder(name));
}

void describeScreen() {
    const Sight sight;
    if (sight.views().isEmpty()) return;
    QStringList pages, texts;
    for (const Sight::Spot& spot : sight.views())
        if (spot.view->controller()) pages << spot.view->controller()->metaObject()->className();
    for (const Sight::Spot& spot : sight.texts())
        texts << (spot.isWritten ? '"' + spot.text.left(60) + '"' : '(' + spot.text + ')');
    // The names of parameterized tests contain slashes, which would be taken for folders.
    const QString file = pictureFile("failed-" + QString(TestProcess::current().test).replace('/', '-'));
    UIScreen::mainScreen().picture().save(file);
    std::printf("Pages in sight: %s\nTexts in sight: %s\nThe screen: %s\n", qPrintable(pages.join(", ")),
                qPrintable(texts.join(' ')), qPrintable(file));
}
}

AppTest::AppTest() : seller(newSeller()) {
    // From here on time passes only through steps such as settle() and pass(), so this comes
    // before anything can start a movement or a delay.
    AnimationClock::shared().setManual(true);
    DelayClock::stop();
    SoundRecording::shared().isOn = true;
    PDFDocument::usualSeconds = 1;
    UIWebView::scriptPatience = 60; // on a busy machine too, scripts answer
    pointHostsTo(TestProcess::current().port, TestProcess::current().relayPort);
    startServer();
    SeenTips::markAll();
}

void AppTest::TearDown() {
    // A test that belongs to the tour gets its picture even if it has not drawn one itself.
    if (!hasDrawn && !Pictures::stopOf(TestProcess::current().test).isEmpty()) draw();
    // Comes before the loop below, which handles events and could change the screen that failed.
    if (HasFailure()) describeScreen();
    // What is still under way may use the members of the test, which go now.
    for (const QDeadlineTimer deadline(5000); Activity::isUnderWay() && !deadline.hasExpired();)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
}

void AppTest::giveUp(const QString& why) {
    ADD_FAILURE() << why.toStdString();
    // TearDown() doesn't run once the process has ended, so the screen is described here.
    describeScreen();
    TestProcess::end(TestProcess::Failed);
}

void AppTest::stopServer() {
    seller.server.stop();
    seller.relay.stop();
}

void AppTest::startServer() {
    // Takes the same port each time, so the list of hosts still holds after stopServer().
    if (!seller.server.start(TestProcess::current().port)) giveUp("The stand-in server does not start");
    if (!seller.relay.start(TestProcess::current().relayPort)) giveUp("The relay does not start");
}

void AppTest::launch(const QVariantMap& options) {
    tellStep("launch");
    if (application) giveUp("The application runs already; a restart is a further life()");
    // Must be in its place before the application starts and looks for its fonts.
    lendPresetFont();
    application.emplace().start(options);
    settle();
}

void AppTest::launchUnlessAlone() {
    if (!application && !bareWindow) launch();
}

void AppTest::open(const QString& link, const QVariantMap& parameters) {
    launchUnlessAlone();
    tellStep("open " + link);
    const UIViewController* before = navigation()->topViewController();
    // The route doesn't say whether a page opened, so without the application a changed top page
    // tells it. navigation() above has made sure that there is a stack to push on.
    if (!application) ZQRoute::route().pushViewWithURL(link, parameters);
    const bool isOpen =
        application ? application->openScreen(link, parameters) : navigation()->topViewController() != before;
    if (!isOpen) giveUp("No screen opens for " + link);
    settle();
}

void AppTest::openFromOutside(const QString& fileOrLink) {
    if (!application) launch();
    tellStep("open from outside " + fileOrLink);
    // "/tmp/a.epub" has no scheme and becomes a file link; whatever contains "://" is taken as it
    // is.
    const QUrl link = fileOrLink.contains("://") ? QUrl(fileOrLink) : QUrl::fromLocalFile(fileOrLink);
    if (!application->openURL(link)) giveUp("The application does not take " + fileOrLink);
    settle();
}

void AppTest::leaveAndComeBack() {
    tellStep("leave and come back");
    for (const auto state : {UIApplication::Background, UIApplication::Active}) {
        UIApplication::sharedApplication().setApplicationState(state);
        settle();
    }
}

// Lives

void AppTest::life(const Steps& steps) { live("", steps); }

void AppTest::lifeOnSecondPhone(const Steps& steps) {
    // Reads the count before live() raises it, so 0 means that no life came before this one.
    if (livesBegun == 0) giveUp("The first life is on the first phone");
    live("-second", steps);
}

void AppTest::live(const QString& phone, const Steps& steps) {
    const TestProcess& process = TestProcess::current();
    const int number = livesBegun++;
    // With two lives, the first process runs number 0 and ends at number 1, asking for another
    // process. That one passes over 0, runs 1 and meets no further life, so the test ends as
    // usual.
    if (number < process.life) return;
    if (number == process.life) {
        tellStep(QString("life %1").arg(number + 1));
        return steps();
    }
    // The process ends below without TearDown(), so an earlier failure is described now.
    if (HasFailure()) describeScreen();
    // An ordinary end lets the application finish and saves the defaults; after kill() the next
    // life finds only what was already stored.
    if (!isKilled) {
        UIApplication::sharedApplication().terminate();
        UserDefaults::standard().synchronize();
    }
    process.choosePhoneOfNextLife(phone);
    TestProcess::end(TestProcess::WantsNextLife);
}

void AppTest::kill() { isKilled = true; }

void AppTest::remember(const QString& name, const QVariant& value) {
    // Goes into the test's folder, which the next process shares, as a list of one that
    // remembered() unpacks.
    EXPECT_TRUE(PropertyList::writeFile(inTestFolder("remembered-" + name), QVariantList{value}));
}

QVariant AppTest::remembered(const QString& name) {
    const QString file = inTestFolder("remembered-" + name);
    if (!QFile::exists(file)) giveUp("Nothing was remembered as " + name);
    return PropertyList::readFile(file).toList().value(0);
}

// Single views and pages

UIWindow* AppTest::window() {
    if (application) return UIApplication::sharedApplication().delegate()->window();
    // The first call without an application settles that the test goes on without one, as
    // launchUnlessAlone() then holds back.
    if (!bareWindow) {
        bareWindow = make<UIWindow>();
        bareWindow->makeKeyAndVisible();
    }
    return bareWindow.get();
}

UINavigationController* AppTest::navigation() {
    if (!ZQRoute::route().navigationController()) {
        const auto stack = make<ZQ50NavigationController>(make<UIViewController>());
        window()->setRootViewController(stack);
        // From now on links that the route opens land on this stack, and later calls return it.
        ZQRoute::route().setNavigationController(stack.get());
    }
    return ZQRoute::route().navigationController();
}

void AppTest::putView(UIView* view, const QRectF& frame) {
    view->setFrame(frame);
    window()->addSubview(Ref<UIView>(view));
    window()->layoutIfNeeded();
}

void AppTest::pushPage(UIViewController* page) {
    navigation()->pushViewController(Ref<UIViewController>(page), false);
    settle();
}

void AppTest::draw(const QString& name) {
    // Movements must have ended, or the picture would depend on the moment.
    settle();
    hasDrawn = true;
    const QString& test = TestProcess::current().test;
    // Outside the tour the picture is named after the test unless it gets a name of its own; in
    // the tour the stop decides where it goes.
    const QString stop = Pictures::stopOf(test);
    const QString file =
        stop.isEmpty() ? pictureFile(name.isEmpty() ? test : name) : Pictures::fileInTour(stop, name);
    EXPECT_TRUE(UIScreen::mainScreen().picture().save(file, "PNG", 80)) << file.toStdString();
}
