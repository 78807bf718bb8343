/*
 * Hands out shared copies of texts by name, plain or compressed by gzip. The compressed copy is
 * made on the first request for it, under the same lock that guards the map, so two requests can't
 * compress one text twice.
 */
#include "server/download_cache.h"

#include <zlib.h>

#include <new>

namespace {

std::string Gzip(const std::string& text) {
    // zlib writes a gzip header and trailer instead of its own when 16 is added to the window
    // bits.
    constexpr int withGzipHeader = 16;
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, MAX_WBITS + withGzipHeader, MAX_MEM_LEVEL,
                     Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::string gzipped(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(gzipped.data());
    stream.avail_out = static_cast<uInt>(gzipped.size());
    deflate(&stream, Z_FINISH);  // Needs only one call, because the buffer is large enough.
    gzipped.resize(stream.total_out);
    gzipped.shrink_to_fit();
    deflateEnd(&stream);
    return gzipped;
}

}  // namespace

std::shared_ptr<const std::string> DownloadCache::Get(const std::string& name, std::string text,
                                                      bool gzipped) {
    const std::lock_guard lock(mutex_);
    Entry& shared = entries_[name];
    // A changed text also drops the old compressed copy, so the two can't differ. Requests that
    // still hold the old pointers keep those copies alive.
    if (!shared.text || *shared.text != text)
        shared = {std::make_shared<const std::string>(std::move(text)), nullptr};
    if (gzipped && !shared.gzipped) shared.gzipped = std::make_shared<const std::string>(Gzip(*shared.text));
    return gzipped ? shared.gzipped : shared.text;
}
