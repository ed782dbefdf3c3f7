/*
 * Fetches the body of an answer, from the cache or the network, and turns it into bytes, text,
 * JSON or a filled model. load and upload deliver only bytes; processResponse in the header then
 * picks the reader by the type asked for, and each reader reports failure through its error
 * argument. The cache takes in a body before anyone has read it, so fillAnswer removes it again if
 * the server refuses or the model can't be filled.
 */
#include "app/ZQFramework/Network/ZQAPI.h"

#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

#include <QJsonDocument>
#include <QStringDecoder>

namespace {
Error unusable(const QString& reason) { return {ZQAPI::domain, -1, "无效的返回的类型", reason}; }

void keepServerDate(const QJsonDocument& answer) {
    const QVariant date = answer["systemDate"].toVariant();
    // A missing date converts to 0 and is passed over, so it can't upset the servers' time.
    if (const quint64 milliseconds = date.toULongLong()) noteServersTime(milliseconds);
}

// Why the server did not do what it was asked for. An answer that says so need not hold anything else.
Error refusalIn(const ZQRequest& answer, const QVariantMap& content) {
    const auto& answerClass = *answer.metaObject();
    // Asks the class where its status stands, so it is found wherever the class maps it. A missing
    // code reads as 0 and is no refusal here, unlike in RawAnswer.
    const qint64 code = ZQModel::valueInAnswer(answerClass, "statusCode", content).toLongLong();
    const QString message = ZQModel::valueInAnswer(answerClass, "statusMessage", content).toString();
    if (code == 0) return {};
    return {ZQAPI::domain, int(code), message.isEmpty() ? "服务没有提供错误信息" : message};
}
}

const QString ZQAPI::domain = "ZQAPI";

ZQCache& ZQAPI::cache() {
    static ZQCache cache;
    return cache;
}

AsyncTask<QByteArray> ZQAPI::load(const Ref<ZQNetworkParam>& param) {
    return cache().cacheForKey(param->cacheKey).then(nullptr, [param](const QByteArray& cached) {
        // Null means that the cache has nothing; an empty body that is not null counts as a hit.
        if (!cached.isNull()) return AsyncTask<QByteArray>::withValue(cached);
        cache().removeCacheForKey(param->cacheKey);
        return ZQNetworking::dataWithParam(param).then(
            nullptr, [param](const Ref<ZQNetworkingResult>& result) {
                cache().saveCache(result->responseData, param->cacheKey, param->expireDate);
                return result->responseData;
            });
    });
}

AsyncTask<QByteArray> ZQAPI::upload(const Ref<ZQNetworkParam>& param) {
    using Body = AsyncTask<QByteArray>;
    // continueWith also runs after a failure. A task with neither a result nor an error becomes
    // URLError::Cancelled, so that the caller is given an error in that case too.
    return ZQNetworking::uploadWithParam(param).continueWith(
        nullptr, [](const AsyncTask<Ref<ZQNetworkingResult>>& task) {
            if (task.succeeded()) return Body::withValue(task.result()->responseData);
            return Body::withError(task.error() ? task.takeError() : URLError::make(URLError::Cancelled));
        });
}

void ZQAPI::cancelWithIdentifier(const QString& identifier) {
    ZQNetworking::cancelTaskWithIdentifier(identifier);
}

QByteArray ZQAPI::bytes(const QByteArray& body, Error& error) {
    // Only a null body is a failure; an empty one is a valid answer.
    if (body.isNull()) error = unusable("返回类型不是字典");
    return body;
}

QString ZQAPI::text(const QByteArray& body, Error& error) {
    QStringDecoder decoder(QStringDecoder::Utf8);
    // The decoder does its work when its result becomes a QString, so hasError() tells something
    // only after this line. With auto, nothing would have been decoded yet.
    const QString text = decoder(body);
    // An empty answer becomes an empty text that is not null, so it can be told from the null text
    // of a failure.
    if (!decoder.hasError() && !body.isNull()) return text.isNull() ? QString("") : text;
    error = unusable("返回类型不是不是字符串或者为空");
    return {};
}

QVariant ZQAPI::json(const QByteArray& body, Error& error) {
    if (body.isEmpty()) {
        error = unusable("JSON解析失败");
        return {};
    }
    QJsonParseError problem;
    const auto document = QJsonDocument::fromJson(body, &problem);
    if (problem.error == QJsonParseError::NoError) {
        keepServerDate(document);
        return document.toVariant();
    }
    error = {"JSON", int(problem.error), "服务数据有误", problem.errorString()};
    LogError("json parse error:%1", error);
    return {};
}

bool ZQAPI::fillAnswer(ZQRequest& answer, ZQNetworkParam* param, const QByteArray& body, Error& error) {
    const QVariant content = json(body, error);
    if (error) return false;
    // Valid JSON may also be a list or a single value, which has no fields to fill.
    if (content.typeId() != QMetaType::QVariantMap) {
        error = unusable("返回类型不是字典");
        return false;
    }
    error = refusalIn(answer, content.toMap());
    if (error.code == Refusal::LoginExpired) NotificationCenter::shared().post(UserNeedLogoutNotification);
    if (!error && answer.fill(content.toMap(), &error)) return true;
    // There is no param for a body that was kept elsewhere, and then no cache entry belongs to it.
    if (param) cache().removeCacheForKey(param->cacheKey);
    return false;
}
