#include "standin/StandIn.h"
#include "standin/core/Refusal.h"
#include "standin/users/People.h"

#include <QCommandLineParser>
#include <QFile>
#include <QGuiApplication>
#include <QTimer>

#include <cstdio>

namespace {
void describe(QCommandLineParser& options) {
    options.setApplicationDescription(
        "Plays the seller's servers on this machine and prints its two addresses.");
    options.addHelpOption();
    options.addOptions(
        {{"port",
          "Listens on this port, or on any other when it is taken. A kept world stays at its first one.",
          "number", "0"},
         {"relay-port", "Carries messages on this port, or on any other when it is taken.", "number", "0"},
         {"state", "Keeps the world in this folder; without one it ends with the program.", "folder"},
         {"delay", "Waits before each answer.", "seconds", "0"},
         {"speed", "Sends bodies this fast.", "bytes a second", "0"},
         {"lose", "Does what it is asked for, but loses its answers while this file exists.", "file"},
         {"nonsense", "Answers everything with a page instead of data."},
         {"first-account", "Prints the name and the password of the first account, and ends."}});
}

// Phones keep the addresses of covers, so a kept world stays at the ports that it had first, even when those
// that are asked for have become free.
class KeptPorts {
public:
    explicit KeptPorts(const QString& folder) : file(folder + "/ports") {
        if (folder.isEmpty() || !file.open(QFile::ReadOnly)) return;
        const QList<QByteArray> lines = file.readAll().split('\n');
        for (int which : {0, 1})
            ports[which] = lines.value(which).toUShort();
        file.close();
    }
    quint16 server(const QString& wanted) const { return ports[0] ? ports[0] : wanted.toUShort(); }
    quint16 relay(const QString& wanted) const { return ports[1] ? ports[1] : wanted.toUShort(); }

    void keep(quint16 server, quint16 relay) {
        if (ports[0] || !file.open(QFile::WriteOnly)) return;
        file.write(QByteArray::number(server) + '\n' + QByteArray::number(relay) + '\n');
        file.close();
    }

private:
    QFile file;
    quint16 ports[2]{};
};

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
    QTimer look;
    look.callOnTimeout(
        [&, file = options.value("lose")] { seller.server.breakAfter = QFile::exists(file) ? 0 : -1; });
    if (options.isSet("lose")) look.start(100);
    KeptPorts ports(options.value("state"));
    if (!seller.server.start(ports.server(options.value("port"))) && !seller.server.start())
        return fail("There is no port to listen on.");
    if (!seller.relay.start(ports.relay(options.value("relay-port"))) && !seller.relay.start())
        return fail("There is no port for messages.");
    if (options.isSet("state")) {
        seller.relay.watchOtherStandIns();
        ports.keep(seller.server.port(), seller.relay.port());
    }
    std::printf("%s\n127.0.0.1:%d\n", qPrintable(seller.address()), seller.relay.port());
    std::fflush(stdout);
    return application.exec();
}
