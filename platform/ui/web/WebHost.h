#pragma once

#include "platform/ui/web/WebChannel.h"

#include <QHash>
#include <QProcess>

#include <memory>

// The program that runs the web engine (platform/webhost). It starts with the first page and ends with the
// application; when it ends earlier, its pages hear that they have crashed, and the next page starts another.
class WebHost : public QObject {
public:
    using Listener = std::function<void(const WebMessage&)>;

    static std::shared_ptr<WebHost> shared();
    static qint64 runningProcess(); // 0 while there is none

    ~WebHost() override;

    int open(const Listener& listener);
    void close(int page);
    WebChannel& channel() { return *channel_; }
    int memory() const { return memory_; }

private:
    WebHost();
    void ended();

    QProcess process;
    std::unique_ptr<WebChannel> channel_;
    int memory_;
    int lastPage = 0;
    QHash<int, Listener> listeners;
};
