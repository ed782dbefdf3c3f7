/*
 * Keeps secrets in the desktop's Secret Service. Plain D-Bus calls find out whether an item
 * exists, what is locked and whether the user must be asked; libsecret, loaded at run time, then
 * reads or stores the content. read and write first check that the library is there, then look at
 * the locks, and unlock if they may ask. The calls block, and a prompt runs an event loop of its
 * own, so other events can be handled before they return.
 */
#include "platform/services/DesktopSecrets.h"

#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusMetaType>
#include <QDBusObjectPath>
#include <QDBusReply>
#include <QDBusServiceWatcher>
#include <QDBusVariant>
#include <QEventLoop>
#include <QLibrary>
#include <QMap>

namespace {
const QString secretService = "org.freedesktop.secrets", servicePath = "/org/freedesktop/secrets",
              serviceFace = "org.freedesktop.Secret.Service", promptFace = "org.freedesktop.Secret.Prompt",
              propertiesFace = "org.freedesktop.DBus.Properties";
constexpr int answerTime = 5000; // milliseconds, without a question to the user
// The service's path for "no object": from Unlock it means that no prompt is needed, from
// ReadAlias that there is no such collection.
const QDBusObjectPath nothing("/");

using Places = QList<QDBusObjectPath>;
using Attributes = QMap<QString, QString>;

// Blocks for up to answerTime. A failure comes back as an error message, which isAnswer tells from
// a reply.
QDBusMessage callOn(const QString& service, const QString& path, const QString& face, const QString& method,
                    const QVariantList& arguments = {}) {
    QDBusMessage call = QDBusMessage::createMethodCall(service, path, face, method);
    call.setArguments(arguments);
    return QDBusConnection::sessionBus().call(call, QDBus::Block, answerTime);
}

// KDE's wallet has the secret service only while it runs, and is started by its own names. It answers once it
// has the service.
bool startWallet() {
    const auto answers = [](const QString& wallet) {
        return callOn(wallet, "/", "org.freedesktop.DBus.Peer", "Ping").type() == QDBusMessage::ReplyMessage;
    };
    return answers("org.kde.kwalletd6") || answers("org.kde.kwalletd5");
}

// Repeats the call once, and only if nobody owned the service's name and a wallet could be
// started. Other errors go back to the caller as they are.
QDBusMessage ask(const QString& path, const QString& face, const QString& method,
                 const QVariantList& arguments) {
    const QDBusMessage answer = callOn(secretService, path, face, method, arguments);
    const bool isNobodyThere = QDBusError(answer).type() == QDBusError::ServiceUnknown;
    return isNobodyThere && startWallet() ? callOn(secretService, path, face, method, arguments) : answer;
}

// values is the least number of arguments. Callers check it before they index into them.
bool isAnswer(const QDBusMessage& message, qsizetype values) {
    return message.type() == QDBusMessage::ReplyMessage && message.arguments().size() >= values;
}

// A question that the store shows to the user.
class StorePrompt : public QObject {
    Q_OBJECT
public:
    // True if the user went through with the prompt. The time limit covers the call that shows it;
    // the wait for the user has none.
    bool isAnswered(const QDBusObjectPath& path) {
        QDBusConnection bus = QDBusConnection::sessionBus();
        const QDBusServiceWatcher service(secretService, bus, QDBusServiceWatcher::WatchForUnregistration);
        // A store that goes away would never send Completed, and the loop would wait forever. Its
        // end counts as a refusal.
        connect(&service, &QDBusServiceWatcher::serviceUnregistered, &answer, [this] { answer.exit(1); });
        // Connected before the prompt is shown, so that a quick answer isn't missed.
        bus.connect(secretService, path.path(), promptFace, "Completed", this,
                    SLOT(completed(bool, QDBusVariant)));
        return isAnswer(ask(path.path(), promptFace, "Prompt", {QString()}), 0) && answer.exec() == 0;
    }

private:
    // A dismissed prompt ends the loop with 1, a completed one with 0, which isAnswered takes for
    // yes.
    Q_SLOT void completed(bool isDismissed, const QDBusVariant&) { answer.exit(isDismissed); }

    QEventLoop answer;
};

bool unlock(const Places& places) {
    const QDBusMessage answer = ask(servicePath, serviceFace, "Unlock", {QVariant::fromValue(places)});
    if (!isAnswer(answer, 2)) return false;
    const auto question = answer.arguments()[1].value<QDBusObjectPath>();
    // The reply holds what was unlocked at once and then the path of a prompt. Without a prompt
    // there is nothing left to ask.
    return question == nothing || StorePrompt().isAnswered(question);
}

// Where new secrets go. It is nothing on a desktop that has never kept one.
struct UsualCollection {
    // If isKnown is false, the service didn't answer and the rest means nothing. If it is true and
    // path is nothing, there is no default collection.
    bool isKnown = false, isLocked = false;
    QDBusObjectPath path = nothing;

    UsualCollection() {
        const QDBusMessage alias = ask(servicePath, serviceFace, "ReadAlias", {"default"});
        if (!isAnswer(alias, 1)) return;
        path = alias.arguments()[0].value<QDBusObjectPath>();
        isKnown = true;
        if (path == nothing) return;
        const QDBusMessage locked =
            ask(path.path(), propertiesFace, "Get", {"org.freedesktop.Secret.Collection", "Locked"});
        // If the lock's state can't be read, the whole collection counts as unknown, so that it
        // isn't mistaken for an open one.
        isKnown = isAnswer(locked, 1);
        // Get wraps a property's value in a variant, which has to be unpacked first.
        isLocked = isKnown && locked.arguments()[0].value<QDBusVariant>().variant().toBool();
    }
};

struct FoundItems {
    // False after a failed search, whose empty lists then don't mean that the item is missing.
    bool isKnown = false;
    Places open, locked;

    explicit FoundItems(const QByteArray& item) {
        // Qt can't send the map over D-Bus before its type is registered. The static does that
        // once.
        [[maybe_unused]] static const QMetaType known = qDBusRegisterMetaType<Attributes>();
        // The attribute's name must be the one in secretSchema and in the calls of libsecret, or
        // the search misses what write stored.
        const Attributes attributes{{"item", item}};
        const QDBusMessage answer =
            ask(servicePath, serviceFace, "SearchItems", {QVariant::fromValue(attributes)});
        isKnown = isAnswer(answer, 2);
        if (!isKnown) return;
        open = qdbus_cast<Places>(answer.arguments()[0]);
        locked = qdbus_cast<Places>(answer.arguments()[1]);
    }
};

template <typename Function>
Function* secretFunction(const char* name) {
    // Null if the library or the function is missing. Nothing checks the signature, so Function
    // must match the C declaration exactly.
    return reinterpret_cast<Function*>(QLibrary::resolve("secret-1", 0, name));
}

// Null without the library.
const void* secretSchema() {
    constexpr int noFlags = 0, textAttribute = 0;
    static const auto create = secretFunction<void*(const char*, int, ...)>("secret_schema_new");
    // Made once and kept for the whole run. The list of attributes ends with the null pointer.
    static const void* const schema =
        create ? create("com.velmora.Keychain", noFlags, "item", textAttribute, nullptr) : nullptr;
    return schema;
}

// Needs the library, since the function pointers aren't checked here; read has seen to that
// through secretSchema.
SecretStore::Answer readOpenItem(const QByteArray& item) {
    const auto lookUp = secretFunction<char*(const void*, void*, void*, ...)>("secret_password_lookup_sync");
    char* const text = lookUp(secretSchema(), nullptr, nullptr, "item", item.constData(), nullptr);
    // libsecret returns null both for an error and for no match, and no error object is passed to
    // tell them apart.
    if (!text) return {SecretStore::Answer::Refused, {}};
    // write stores Base64, because a password here is text that ends at its first zero byte, while
    // a content may hold any bytes. Decoding makes a copy, so the text can be freed next.
    const QByteArray content = QByteArray::fromBase64(text);
    secretFunction<void(char*)>("secret_password_free")(text);
    return {SecretStore::Answer::Found, content};
}
}

SecretStore::Presence DesktopSecrets::presence() {
    const QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected()) return Unknown;
    const QDBusReply<QStringList> startable = bus.interface()->call(QDBus::Block, "ListActivatableNames");
    // A service that isn't running counts as well if the bus can start it. KDE's wallet may show
    // up just by the second test, while it runs.
    const bool isThere = startable.value().contains(secretService) ||
                         bus.interface()->isServiceRegistered(secretService).value();
    // A store that is there without the library is Unknown, not Absent.
    return !isThere ? Absent : secretSchema() ? Present : Unknown;
}

// NotFound is answered only when the service replied and nothing locked could hide the item. Any
// doubt gives Refused, so a caller can tell a missing secret from one out of reach.
SecretStore::Answer DesktopSecrets::read(const QByteArray& item, bool mayAsk) {
    if (!secretSchema()) return {Answer::Refused, {}};
    FoundItems found(item);
    // After a failed search this block is skipped, and the empty open list leads to Refused at the
    // end.
    if (found.isKnown && found.open.isEmpty()) {
        // Some stores tell nothing of what is locked.
        Places locked = found.locked;
        if (locked.isEmpty()) {
            const UsualCollection usual;
            if (!usual.isKnown) return {Answer::Refused, {}};
            if (!usual.isLocked) return {Answer::NotFound, {}};
            // The item may be in the locked default collection without the search having said so,
            // so the collection itself is unlocked.
            locked << usual.path;
        }
        if (!mayAsk || !unlock(locked)) return {Answer::Refused, {}};
        // What was found before the unlocking is out of date: the item may have become open, or
        // visible for the first time.
        found = FoundItems(item);
        if (found.isKnown && found.open.isEmpty() && found.locked.isEmpty()) return {Answer::NotFound, {}};
    }
    return found.open.isEmpty() ? Answer{Answer::Refused, {}} : readOpenItem(item);
}

bool DesktopSecrets::write(const QByteArray& item, const QString& label, const QByteArray& content,
                           bool mayAsk) {
    if (!secretSchema()) return false;
    const UsualCollection usual;
    // Without leave to ask, a locked collection and a missing one both end here, because opening
    // or creating one can bring up a prompt. With leave, a missing one is left to the store call
    // below.
    if (!usual.isKnown || (!mayAsk && (usual.isLocked || usual.path == nothing))) return false;
    if (usual.isLocked && !unlock({usual.path})) return false;
    using Store = int(const void*, const char*, const char*, const char*, void*, void*, ...);
    // The temporary arrays live until the call returns. The item needs constData, since a variadic
    // argument isn't converted to a C string by itself. The null after it ends the attributes.
    return secretFunction<Store>("secret_password_store_sync")(secretSchema(), "default", label.toUtf8(),
                                                               content.toBase64(), nullptr, nullptr, "item",
                                                               item.constData(), nullptr);
}

#include "DesktopSecrets.moc"
