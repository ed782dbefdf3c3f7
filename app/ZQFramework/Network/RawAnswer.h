#pragma once

#include "app/ZQFramework/Network/ZQNetworking.h"

// An answer of the API that comes undecoded, or as plain JSON, for callers that read its status themselves.
struct RawAnswer {
    explicit RawAnswer(const QVariant& json = {});
    explicit RawAnswer(const Ref<ZQNetworkingResult>& result);

    // Fails with the refusal unless the server did what it was asked for.
    template <typename T>
    static AsyncTask<RawAnswer> accepted(const AsyncTask<T>& request) {
        return request.then(nullptr, [](const T& result) { return RawAnswer(result).outcome(); });
    }

    bool isAccepted() const { return code == 0; }
    // With the server's code, or -1, and its message, or this one.
    Error refusal(const QString& withoutMessage = "服务没有提供错误信息") const;

    // The whole answer as a record, whatever its status, unless a failure is given or it makes none.
    template <typename Record>
    AsyncTask<Ref<Record>> decoded(Error failure = {}) const {
        const auto record = make<Record>();
        if (failure || !record->fill(whole, &failure)) return AsyncTask<Ref<Record>>::withError(failure);
        return AsyncTask<Ref<Record>>::withValue(record);
    }

    QVariantMap whole;       // empty for what is no JSON object
    std::optional<int> code; // none in an answer without a status
    QString message;
    QVariantMap data;

private:
    AsyncTask<RawAnswer> outcome() const;
};
