#include "standin/StandIn.h"
#include "standin/core/Refusal.h"
#include "standin/users/People.h"

#include <QCommandLineParser>
#include <QGuiApplication>

#include <cstdio>

namespace {
void describe(QCommandLineParser& options) {
    options.setApplicationDescription("Plays the seller's servers on this machine and prints its two addresses.");
    options.addHelpOption();
    options.addOptions(
        {{"port", "Listens on this port, or on any other when it is taken.", "number", "0"},
         {"relay-port", "Carries messages on this port, or on any other when it is taken.", "number", "0"},
         {"state", "Keeps the world in this folder; without one it ends with the program.", "folder"},
         {"delay", "Waits before each answer.", "seconds", "0"},
         {"speed", "Sends bodies this fast.", "bytes a second", "0"},
         {"nonsense", "Answers everything with a page instead of data."},
         {"first-account", "Prints the name and the password of the first account, and ends."}});
}

int fail(const QString& why) {
    std::fprintf(stderr, "%s\n", qPrintable(why));
    return 1;
}
}

int main(int count, char** arguments) {
    qputenv("QT_QPA_PLATFORM", "offscreen"); // it draws, but shows nothing
    QGuiApplication application(count, arguments);
    QCommandLineParser options;
    describe(options);
    options.process(application);
    if (options.isSet("first-account")) {
        const auto first = standin::credentialsOf(standin::People::lin);
        std::printf("%s %s\n", qPrintable(first.account), qPrintable(first.password));
        return 0;
    }

    StandIn seller(options.value("state"));
    try {
        seller.world();
    } catch (const standin::Refusal&) {
        return fail("The world can't be opened. Remove its folder to begin anew: " + options.value("state"));
    }
    seller.recordsRequests = false;
    seller.server.delay = options.value("delay").toDouble();
    seller.server.bytesPerSecond = options.value("speed").toInt();
    if (options.isSet("nonsense"))
        seller.setRawAnswer({200, {{"Content-Type", "text/html"}}, "<h1>Hello</h1>"});
    if (!seller.server.start(options.value("port").toUShort()) && !seller.server.start())
        return fail("There is no port to listen on.");
    if (!seller.relay.start(options.value("relay-port").toUShort()) && !seller.relay.start())
        return fail("There is no port for messages.");
    if (options.isSet("state")) seller.relay.watchOtherStandIns();
    std::printf("%s\n127.0.0.1:%d\n", qPrintable(seller.address()), seller.relay.port());
    std::fflush(stdout);
    return application.exec();
}
