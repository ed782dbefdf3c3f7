#include "tests/standin/server/StandIn.h"

#include <QCommandLineParser>
#include <QCoreApplication>

#include <cstdio>

int main(int count, char** arguments) {
    QCoreApplication application(count, arguments);
    QCommandLineParser options;
    options.setApplicationDescription("Plays the seller's servers on this machine and prints its address.");
    options.addHelpOption();
    options.addOptions({{"port", "Listens on this port.", "number", "0"},
                        {"delay", "Waits before each answer.", "seconds", "0"},
                        {"speed", "Sends bodies this fast.", "bytes a second", "0"},
                        {"nonsense", "Answers everything with a page instead of data."}});
    options.process(application);

    StandIn seller;
    seller.server.delay = options.value("delay").toDouble();
    seller.server.bytesPerSecond = options.value("speed").toInt();
    if (options.isSet("nonsense"))
        seller.setRawAnswer({200, {{"Content-Type", "text/html"}}, "<h1>Hello</h1>"});
    if (!seller.server.start(options.value("port").toUShort())) {
        std::fprintf(stderr, "The port %s is taken.\n", qPrintable(options.value("port")));
        return 1;
    }
    std::printf("%s\n", qPrintable(seller.address()));
    std::fflush(stdout);
    return application.exec();
}
