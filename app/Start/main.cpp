#include "app/Start/Launch.h"

#include "app/Common/Welcome.h"
#include "app/Start/SecretsAtStart.h"
#include "engine/files/HeapPages.h"
#include "platform/core/DeepStacks.h"
#include "platform/core/EndSignals.h"
#include "platform/core/HomeOwner.h"
#include "platform/core/Keychain.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIScreen.h"

#include <QApplication>
#include <QCommandLineParser>
#include <QDir>
#include <QIcon>
#include <QRegularExpression>

#include <cstdio>
#include <cstdlib>

namespace {
constexpr char usage[] =
#include "app/Start/usage.txt"
    ;

// The options are those that the usage names.
void describe(QCommandLineParser& options) {
    static const QRegularExpression option("^  --([a-z-]+)(?: <(.+?)>)?",
                                           QRegularExpression::MultilineOption);
    for (const auto& line : option.globalMatch(usage))
        options.addOption({line.captured(1), "", line.captured(2)});
}

QVariantMap parametersFrom(const QStringList& texts) {
    QVariantMap parameters;
    for (const QString& text : texts) {
        const QString value = text.section('=', 1);
        bool isNumber = false;
        const int number = value.toInt(&isNumber);
        parameters.insert(text.section('=', 0, 0), isNumber ? QVariant(number) : QVariant(value));
    }
    return parameters;
}

int complain(const QString& what) {
    std::fprintf(stderr, "%s\n", qPrintable(what));
    return 1;
}

// While the program connects to the desktop: without one it would leave a core dump.
void endWithoutDisplay(QtMsgType kind, const QMessageLogContext& place, const QString& text) {
    if (kind == QtFatalMsg) std::_Exit(complain("There is no display on which Velmora can open its window"));
    std::fprintf(stderr, "%s\n", qPrintable(qFormatLogMessage(kind, place, text)));
}

// Not when one screen is asked for, nor for the picture of something that the welcome would cover for good.
bool wantsWelcome(const QCommandLineParser& options) {
    if (options.isSet("screen") || options.isSet("layout")) return false;
    const bool opensSomething = !options.positionalArguments().isEmpty() || options.isSet("push") ||
                                options.isSet("shortcut") || options.isSet("signed-in");
    return !(options.isSet("shot") && opensSomething);
}

// What a start was asked for, as a later one hands it over.
QVariantMap requestOf(const QApplication& program) {
    return {{"arguments", program.arguments()},
            {"folder", QDir::currentPath()},
            {"account", qEnvironmentVariable("VELMORA_ACCOUNT")}};
}

// Answers an objection, or an empty text. What the books and links object to, the application tells itself.
QString open(Launch& launch, const QCommandLineParser& options, const QVariantMap& request) {
    const QString account = request["account"].toString();
    if (options.isSet("signed-in") && !launch.signIn(account.section(' ', 0, 0), account.section(' ', 1)))
        return "Cannot sign in";
    if (options.isSet("push") && !launch.tapPushMessage(options.value("push")))
        return "The payload of a push message is a JSON object";
    if (options.isSet("layout") && !launch.showLayout(options.value("layout")))
        return "There is no layout file " + options.value("layout");
    const QString screen = options.value("screen");
    const QVariantMap parameters = parametersFrom(options.values("param"));
    if (!screen.isEmpty() && !launch.openScreen(screen, parameters))
        return Launch::objectionToScreen(screen, parameters);
    for (const QString& name : options.positionalArguments())
        launch.openURL(name.contains("://")
                           ? QUrl(name)
                           : QUrl::fromLocalFile(QDir(request["folder"].toString()).absoluteFilePath(name)));
    return "";
}

// Opens here what later starts were asked for. While this start itself still waits, as for an answer to the
// keyring's question, that is kept.
class LaterStarts {
public:
    QString take(const QVariantMap& request) {
        QCommandLineParser options;
        describe(options);
        options.parse(request["arguments"].toStringList());
        if (options.isSet("shot") || options.isSet("layout"))
            return "Velmora is running in " + Sandbox::home() +
                   "; name another home in VELMORA_HOME for this";
        if (!launch) {
            kept << request;
            return "";
        }
        UIScreen::mainScreen().openDesktopWindow("Velmora");
        if (options.isSet("shortcut")) launch->pickShortcut(options.value("shortcut"));
        return open(*launch, options, request);
    }
    void openWith(Launch& running) {
        launch = &running;
        for (const QVariantMap& request : std::exchange(kept, {})) {
            if (const QString objection = take(request); !objection.isEmpty()) complain(objection);
        }
    }

private:
    Launch* launch = nullptr;
    QList<QVariantMap> kept;
};

void openWindow() {
    QApplication::setWindowIcon(QIcon(QPixmap::fromImage(UIImage::imageNamed("AppIcon60x60").pixels())));
    UIScreen::mainScreen().openDesktopWindow("Velmora");
}

int run(Launch& launch, const QCommandLineParser& options, const QVariantMap& request,
        LaterStarts& laterStarts) {
    Welcome::isWanted = wantsWelcome(options);
    launch.start(options.isSet("shortcut") ? QVariantMap{{"shortcutItem", options.value("shortcut")}}
                                           : QVariantMap());
    if (const QString objection = open(launch, options, request); !objection.isEmpty())
        return complain(objection);
    if (!options.isSet("shot")) {
        openWindow();
        laterStarts.openWith(launch);
        Keychain::openStore(true);                 // it may have a question before it takes the first secrets
        onEndSignal([] { QApplication::quit(); }); // which closes the window
        const int status = QApplication::exec();
        HomeOwner::answerNoMore();
        launch.leave();
        return status;
    }
    const double patience = options.isSet("wait") ? options.value("wait").toDouble() : 20;
    if (!launch.waitUntilIdle(patience)) LogWarning("The screen is still changing");
    return UIScreen::mainScreen().picture().save(options.value("shot"))
               ? 0
               : complain("Cannot write " + options.value("shot"));
}
}

int main(int count, char** arguments) {
    useDeepStacks();
    engine::useLargeHeapPages();
    QCommandLineParser options;
    describe(options);
    const bool isUnderstood = options.parse(QStringList(arguments, arguments + count)); // Qt has its own, too
    if (options.isSet("help")) {
        std::fputs(usage + 1, stdout);
        return 0;
    }
    const bool hasDisplay =
        qEnvironmentVariableIsSet("DISPLAY") || qEnvironmentVariableIsSet("WAYLAND_DISPLAY");
    if (!isUnderstood && !hasDisplay) qputenv("QT_QPA_PLATFORM", "offscreen"); // to say so
    const auto usual = qInstallMessageHandler(endWithoutDisplay);
    QApplication program(count, arguments);
    qInstallMessageHandler(usual);
    program.setApplicationName("Velmora");
    options.process(program);

    const QVariantMap request = requestOf(program);
    // Whoever has handed over ends at once: there is nothing to tidy up, and the desktop may be slow to let
    // go.
    if (const auto objection = HomeOwner::takeHomeOrHandOver(request))
        std::_Exit(objection->isEmpty() ? 0 : complain(*objection));
    LaterStarts laterStarts;
    if (options.isSet("shot")) {
        openSecretsUnseen();
    } else {
        HomeOwner::answerLaterStarts([&](const QVariantMap& later) { return laterStarts.take(later); });
        if (!openSecrets(openWindow)) std::_Exit(0);
    }
    Launch launch;
    launch.end(run(launch, options, request, laterStarts));
}
