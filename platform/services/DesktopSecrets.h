#pragma once

#include "platform/core/SecretStore.h"

// The one of this desktop's session. Its library is loaded on first use.
class DesktopSecrets : public SecretStore {
public:
    Presence presence() override;
    Answer read(const QByteArray& item, bool mayAsk) override;
    bool write(const QByteArray& item, const QString& label, const QByteArray& content, bool mayAsk) override;
};
