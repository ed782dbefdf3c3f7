/*
 * Collects what the topics declare in one registry, and finds and reads the topics' files. The add
 * functions fill the object inside declared(); the first call of shared() completes it with the
 * block files, and later calls hand out the same object. A name that comes twice in one map ends
 * the program.
 */
#include "standin/core/Registry.h"

#include "standin/StandIn.h"

#include <QDir>
#include <QJsonDocument>

namespace standin {
namespace {
Registry& declared() {
    // Built on first use, so a declaration that runs during static initialisation finds it ready,
    // in whatever order the source files are initialised.
    static Registry registry;
    return registry;
}

template <typename T>
bool addOnce(QMap<QString, T>& all, const QString& name, const T& value) {
    if (all.contains(name)) qFatal("The stand-in has two of the name %s.", qPrintable(name));
    all[name] = value;
    return true;
}

// Actions and downloads lie in two maps but share one set of names, so neither can take a name of
// the other.
void claimAction(const QString& name) {
    static QMap<QString, bool> claimed;
    addOnce(claimed, name, true);
}

const Registry& withBlocks(Registry& registry) {
    // A block goes by its file name up to the last dot: a.b.html in the topic x is stored as "a.b"
    // with x/blocks/a.b.html. Two topics can't have blocks of one name, as they share the map.
    for (const QString& topic : QDir(StandIn::folder()).entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        for (const QFileInfo& file : QDir(topicPath(topic + "/blocks")).entryInfoList(QDir::Files))
            addOnce(registry.blocks, file.completeBaseName(), topic + "/blocks/" + file.fileName());
    return registry;
}
}

const Registry& Registry::shared() {
    // Static, so that withBlocks runs once: a second run would meet its own names in addOnce.
    static const Registry& complete = withBlocks(declared());
    return complete;
}

bool Topics::addTable(const char* name, const char* columns) {
    return addOnce(declared().tables, name, QString(columns));
}

bool Topics::addPossession(const char* table) {
    declared().possessions << table;
    return true;
}

bool Topics::addSeed(const char* name, const char* after, Seed seed) {
    // `after` is a list in one string: "a, b" becomes a and b, and an empty string gives an empty
    // list.
    return addOnce(declared().seeds, name, {QString(after).remove(' ').split(',', Qt::SkipEmptyParts), seed});
}

bool Topics::addDeadline(Deadline deadline) {
    declared().deadlines << deadline;
    return true;
}

bool Topics::addAction(const char* name, Action action) {
    claimAction(name);
    return addOnce(declared().actions, name, action);
}

bool Topics::addDownload(const char* name, Server download) {
    claimAction(name);
    return addOnce(declared().downloads, name, download);
}

bool Topics::addPath(const char* beginning, Server server) {
    return addOnce(declared().paths, beginning, server);
}

QString topicPath(const QString& name) { return StandIn::folder() + '/' + name; }

QByteArray topicFile(const QString& name) {
    QFile file(topicPath(name));
    if (!file.open(QIODevice::ReadOnly)) fault("no file " + name);
    return file.readAll();
}

QJsonValue topicJson(const QString& name) {
    QJsonParseError error;
    const auto document = QJsonDocument::fromJson(topicFile(name), &error);
    if (error.error) fault(QString("%1 at byte %2: %3").arg(name).arg(error.offset).arg(error.errorString()));
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(document.object());
}
}
