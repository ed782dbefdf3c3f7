#include "engine/fonts/GlyphBatch.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <functional>
#include <future>
#include <mutex>
#include <queue>
#include <system_error>
#include <thread>

namespace engine {

namespace {

// Fewer are not worth waking a thread.
constexpr size_t FewestGlyphsForThread = 8;

// Threads that stay. In a program that gives them deep stacks, to begin one takes as long as several glyphs.
class Helpers {
public:
    std::future<void> begin(std::function<void()> work) {
        std::packaged_task<void()> task(std::move(work));
        std::future<void> end = task.get_future();
        const std::lock_guard lock(mutex);
        if (waiting.size() >= idle) std::thread(&Helpers::serve, this).detach();
        waiting.push(std::move(task));
        hasWork.notify_one();
        return end;
    }

private:
    [[noreturn]] void serve() {
        for (;;) {
            std::unique_lock lock(mutex);
            ++idle;
            hasWork.wait(lock, [this] { return !waiting.empty(); });
            --idle;
            std::packaged_task<void()> task = std::move(waiting.front());
            waiting.pop();
            lock.unlock();
            task();
        }
    }

    std::mutex mutex; // guards the next two
    std::queue<std::packaged_task<void()>> waiting;
    size_t idle = 0;
    std::condition_variable hasWork;
};

Helpers& helpers() {
    static Helpers& all = *new Helpers; // for as long as the program runs
    return all;
}

// Their work has ended when this does.
struct Ends : std::vector<std::future<void>> {
    ~Ends() {
        for (const auto& end : *this)
            if (end.valid()) end.wait();
    }
};

size_t countThreads(size_t glyphs) {
    static const size_t cores = std::thread::hardware_concurrency();
    return std::min({glyphs / FewestGlyphsForThread, cores, FontFace::TwinCount + 1});
}

}

std::vector<GlyphImage> renderGlyphs(const Font& font, std::u32string_view characters, float size) {
    std::vector<GlyphImage> images(characters.size());
    std::atomic<size_t> next = 0;
    auto renderWith = [&](const Font& own) {
        for (size_t i = next++; i < characters.size(); i = next++)
            images[i] = renderGlyph(own, characters[i], size, {});
    };
    auto help = [&](size_t twin) {
        if (next >= characters.size()) return;
        if (auto face = font.face->twin(twin)) renderWith({face, font.weight, font.italic});
    };
    Ends ends;
    ends.reserve(FontFace::TwinCount);
    try {
        for (size_t twin = 0; twin + 1 < countThreads(characters.size()); twin++)
            ends.push_back(helpers().begin([&, twin] { help(twin); }));
    } catch (const std::system_error&) { // no more threads: the others do its share
    }
    renderWith(font);
    for (auto& end : ends)
        end.get();
    return images;
}

}
