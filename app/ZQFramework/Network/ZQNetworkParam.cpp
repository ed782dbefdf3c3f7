/*
 * Gathers what a request needs before it is sent. The two factories merge the parameters shared by
 * the whole application with those of the call, and cancel() both marks the request and stops its
 * transfer.
 */
#include "app/ZQFramework/Network/ZQNetworkParam.h"

#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "platform/core/Log.h"

namespace {
QVariantMap& common() {
    static QVariantMap parameters;
    return parameters;
}
}

QString ZQNetworkPostData::mimeType() const {
    if (!mimeType_.isNull()) return mimeType_;
    return value.typeId() == QMetaType::QByteArray ? "application/octet-stream" : QString();
}

QString ZQNetworkPostData::fileName() const {
    if (!fileName_.isNull()) return fileName_;
    return value.typeId() == QMetaType::QUrl ? value.toUrl().fileName() : QString();
}

Ref<ZQNetworkParam> ZQNetworkParam::paramForAPI(const QString& action, const QVariantMap& parameters,
                                                const QVariantMap& formData) {
    return paramWithHost({}, action, parameters, formData);
}

Ref<ZQNetworkParam> ZQNetworkParam::paramWithHost(const QString& host, const QString& action,
                                                  const QVariantMap& parameters,
                                                  const QVariantMap& formData) {
    const auto param = make<ZQNetworkParam>();
    // Only a null host falls back to the API's; an empty one that isn't null is kept.
    param->host = host.isNull() ? ZQNetworkConfigure::sharedConfigure().apiHost() : host;
    param->action = action;
    param->parameters = common();
    if (!action.isNull()) param->parameters["action"] = action;
    // insert() replaces keys that are there already, so a call's own "token" beats the common one.
    param->parameters.insert(parameters);
    param->formData = formData;
    return param;
}

QVariantMap ZQNetworkParam::onlyGiven(QVariantMap parameters) {
    parameters.removeIf([](QVariantMap::iterator each) {
        // In Qt 6 a QVariant that holds a null QString isn't null itself, hence the second test.
        // Empty texts that aren't null stay.
        return each->isNull() || (each->typeId() == QMetaType::QString && each->toString().isNull());
    });
    return parameters;
}

QString ZQNetworkParam::ownIdentifier() {
    static quint64 count = 0;
    return "request " + QString::number(++count);
}

const QVariantMap& ZQNetworkParam::commonParameters() { return common(); }

void ZQNetworkParam::setCommonParameter(const QVariant& value, const QString& name) {
    if (value.isValid())
        common()[name] = value;
    else
        LogWarning("value for %1 is nil", name);
}

void ZQNetworkParam::cancel() {
    // Marked before the transfer is stopped, so that code run by the stop already finds
    // isCanceled() true.
    canceled = true;
    if (operation) operation->cancel();
}

#include "moc_ZQNetworkParam.cpp"
