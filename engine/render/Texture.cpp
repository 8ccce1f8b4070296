#include "engine/render/Texture.h"
#include "engine/assets/Assets.h"
#include "engine/object/Log.h"
#include <algorithm>
#include <condition_variable>
#include <deque>
#include <thread>

namespace {
/// Threads that decode pictures, so that the game needn't.
class Decoders {
public:
    Decoders() {
        for (unsigned i = std::clamp(std::thread::hardware_concurrency(), 1u, 8u); i > 0; --i)
            m_threads.emplace_back([this](const std::stop_token& stop) { Run(stop); });
    }
    std::future<Picture> Decode(std::shared_ptr<const std::string> file) {
        std::packaged_task<Picture()> task([file = std::move(file)] { return Picture::Decode(*file); });
        std::future<Picture> picture = task.get_future();
        const std::lock_guard guard(m_lock);
        m_tasks.push_back(std::move(task));
        m_added.notify_one();
        return picture;
    }

private:
    void Run(const std::stop_token& stop) {
        std::unique_lock lock(m_lock);
        while (m_added.wait(lock, stop, [this] { return !m_tasks.empty(); })) {
            std::packaged_task<Picture()> task = std::move(m_tasks.front());
            m_tasks.pop_front();
            lock.unlock();
            task();
            lock.lock();
        }
    }

    std::mutex m_lock;
    std::condition_variable_any m_added;
    std::deque<std::packaged_task<Picture()>> m_tasks;
    std::vector<std::jthread> m_threads; // end before the rest
};

const bool s_known = [] {
    Assets::AddKind<Texture>({".png", ".jpg", ".jpeg", ".webp"},
                             [](const std::string& bytes, const std::string&) { return Texture::FromFile(bytes); });
    return true;
}();
}

Texture::Texture(int width, int height, Format format) : m_width(width), m_height(height), m_format(format) {
    if (width < 1 || height < 1) throw std::runtime_error(Str("a texture can't be ", width, " x ", height, " pixels"));
}

std::shared_ptr<Texture> Texture::FromFile(std::string file) {
    PictureSize size = CheckPicture(file);
    Picture picture;
    if (size.width == 0) {
        picture = Picture::Decode(file);
        size = {picture.width, picture.height};
    }
    auto texture = std::make_shared<Texture>(size.width, size.height);
    texture->m_file = std::make_shared<const std::string>(std::move(file));
    texture->m_pixels = std::move(picture.pixels);
    texture->m_changed = {0, size.height};
    return texture;
}

void Texture::Write(int x, int y, int width, int height, std::span<const uint8_t> pixels) {
    const size_t pixel = RowBytes() / m_width, row = width * pixel;
    if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > m_width || y + height > m_height ||
        pixels.size() != row * height)
        throw std::runtime_error(Str("a texture of ", m_width, " x ", m_height, " pixels can't take ", pixels.size(),
                                     " bytes as ", width, " x ", height, " pixels at ", x, ", ", y));
    if (width == 0 || height == 0) return;
    Decode();
    m_isWritten = true;
    for (int i = 0; i < height; ++i)
        std::copy_n(pixels.data() + i * row, row, m_pixels.data() + (y + i) * RowBytes() + x * pixel);
    const bool clean = !HasChanged();
    m_changed = {clean ? y : std::min(m_changed.first, y), clean ? y + height : std::max(m_changed.end, y + height)};
    ++s_changes;
}

void Texture::StartDecoding() const {
    static Decoders decoders;
    if (m_file && m_pixels.empty() && !m_decoding.valid()) m_decoding = decoders.Decode(m_file);
}

bool Texture::IsDecoded(std::chrono::steady_clock::time_point end) const {
    return !m_decoding.valid() || m_decoding.wait_until(end) == std::future_status::ready;
}

void Texture::Decode() const {
    if (!m_pixels.empty()) return;
    if (m_file) {
        try {
            StartDecoding();
            m_pixels = m_decoding.get().pixels;
        } catch (const std::exception& failure) {
            Log::Error(Name(), ": ", failure.what());
        }
    }
    m_pixels.resize(MemorySize(), 0); // transparent when the file is broken
}

Texture::Rows Texture::TakeChanges(bool all) const {
    Rows rows = std::exchange(m_changed, {});
    if (all) rows = {0, m_height};
    if (rows.first == rows.end) return {};
    Decode();
    rows.pixels = m_pixels.data() + rows.first * RowBytes();
    return rows;
}

void Texture::DropPixels() const {
    if (!m_isWritten) m_pixels = std::vector<uint8_t>(); // `= {}` would keep the memory
}
