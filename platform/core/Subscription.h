#pragma once

#include <functional>
#include <utility>

// What somebody listens to: ends with cancel(), or by itself when the listening object goes.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> stop) : stop(std::move(stop)) {}

    void cancel() {
        if (auto end = std::exchange(stop, nullptr)) end();
    }

private:
    std::function<void()> stop;
};
