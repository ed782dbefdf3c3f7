#pragma once

#include "platform/core/network/HTTPTransfer.h"

#include <QDateTime>

// One part of an upload: a file's address, bytes, a text or a dictionary.
class ZQNetworkPostData : public Object {
    Q_OBJECT
    FIELD(QVariant, value)
public:
    QString mimeType() const;
    QString fileName() const;
    void setMimeType(const QString& type) { mimeType_ = type; }
    void setFileName(const QString& name) { fileName_ = name; }

private:
    QString mimeType_;
    QString fileName_;
};

// One request to the seller's servers. It is sent once. Used on the main thread.
class ZQNetworkParam : public Object {
    Q_OBJECT
public:
    // Each carries the common parameters, the action and the call's own parameters, of which the later count.
    // Without a host it goes to the API's.
    static Ref<ZQNetworkParam> paramForAPI(const QString& action, const QVariantMap& parameters = {},
                                           const QVariantMap& formData = {});
    static Ref<ZQNetworkParam> paramWithHost(const QString& host, const QString& action,
                                             const QVariantMap& parameters, const QVariantMap& formData = {});

    // A null QVariant is sent as its bare name, a null text as an empty one. For other wishes:
    static QVariant orNull(const QString& text) { return text.isNull() ? QVariant() : text; }
    static QVariantMap onlyGiven(QVariantMap parameters); // without null values and null texts

    // What every request carries.
    static const QVariantMap& commonParameters();
    static void setCommonParameter(const QVariant& value, const QString& name);
    static QString token() { return commonParameters().value("token").toString(); }

    QString host;
    QString action;
    QVariantMap parameters;
    QVariantMap formData; // by the parts' names: values, or ZQNetworkPostData
    QString cacheKey;     // of the answer in the cache
    QDateTime expireDate; // until when the cached answer counts

    // Under which the running request is cancelled. Each has its own, so that two pages may ask the same at
    // once; of those that are given the same one a newer request replaces the older.
    QString identifier() const { return identifier_; }
    void setIdentifier(const QString& identifier) { identifier_ = identifier; }

    void cancel();
    bool isCanceled() const { return canceled; }

    QPointer<HTTPTransfer> operation; // while it runs

private:
    static QString ownIdentifier();

    QString identifier_ = ownIdentifier();
    bool canceled = false;
};
