#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// What a screen knows and asks the servers for. When it goes, its requests are stopped.
class ZQBusiness : public Object {
    Q_OBJECT
    OBSERVED(QVariant, model, setModel)
    OBSERVED(Error, error, setError)
public:
    ~ZQBusiness() override;

    template <typename T>
    auto loadWithParam(const Ref<ZQNetworkParam>& param) {
        return registered(ZQAPI::loadWithParam<T>(param));
    }
    template <typename T>
    auto postWithParam(const Ref<ZQNetworkParam>& param) {
        return registered(ZQAPI::postWithParam<T>(param));
    }
    void cancel(const QString& identifier) { ZQAPI::cancelWithIdentifier(identifier); }

    // For requests that were started elsewhere.
    QString lastAsyncOperationID() const { return lastIdentifier; }
    void setLastAsyncOperationID(const QString& identifier);
    const QSet<QString>& asynchronousOperations() const { return identifiers; }

private:
    template <typename Task>
    Task registered(const Task& task) {
        if (!task.requestIdentifer().isNull()) identifiers << task.requestIdentifer();
        return task;
    }

    QSet<QString> identifiers;
    QString lastIdentifier;
};

// For lists that load page by page.
class ZQSupportPagingBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(bool, hasMoreData, setHasMoreData)
    OBSERVED(qint64, begin, setBegin) // where the next page starts
};

// For screens with a header of its own.
class ZQSupportHeaderBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QVariant, headerModel, setHeaderModel)
};

class ZQSupportPagingAndHeaderBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(bool, hasMoreData, setHasMoreData)
    OBSERVED(QVariant, headerModel, setHeaderModel)
    OBSERVED(qint64, begin, setBegin)
};
