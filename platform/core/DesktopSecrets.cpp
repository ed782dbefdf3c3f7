/*
 * Keeps byte arrays in the desktop's secret store through libsecret, which is looked up at run
 * time, so the program also starts without it; reads then answer nothing and writes false. Content
 * goes as Base64, because a zero byte would end a C string.
 */
#include "platform/core/DesktopSecrets.h"

#include <QLibrary>

namespace {
template <typename Function>
Function* secretFunction(const char* name) {
    return reinterpret_cast<Function*>(QLibrary::resolve("secret-1", 0, name));
}

// Null without the library.
const void* secretSchema() {
    constexpr int noFlags = 0, textAttribute = 0;
    static const auto create = secretFunction<void*(const char*, int, ...)>("secret_schema_new");
    static const void* const schema =
        create ? create("com.velmora.Keychain", noFlags, "item", textAttribute, nullptr) : nullptr;
    return schema;
}
}

std::optional<QByteArray> DesktopSecrets::read(const QByteArray& item) {
    if (!secretSchema()) return {};
    const auto lookUp = secretFunction<char*(const void*, void*, void*, ...)>("secret_password_lookup_sync");
    char* const text = lookUp(secretSchema(), nullptr, nullptr, "item", item.constData(), nullptr);
    // No place for an error was passed, so a missing item and a failed lookup look the same here.
    if (!text) return {};
    const QByteArray content = QByteArray::fromBase64(text);
    secretFunction<void(char*)>("secret_password_free")(text);
    return content;
}

bool DesktopSecrets::write(const QByteArray& item, const QString& label, const QByteArray& content) {
    if (!secretSchema()) return false;
    using Store = int(const void*, const char*, const char*, const char*, void*, void*, ...);
    // The variable arguments convert nothing, hence constData() for item. The temporary label and
    // content last until the call returns.
    return secretFunction<Store>("secret_password_store_sync")(secretSchema(), "default", label.toUtf8(),
                                                               content.toBase64(), nullptr, nullptr, "item",
                                                               item.constData(), nullptr);
}
