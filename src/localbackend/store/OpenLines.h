#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <ranges>
#include <string>
#include <vector>

#include "calls/Call.h"
#include "core/Peer.h"

namespace Orvanta::Backend {

// The streams that players have open, and what they hear there of others:
//
//     OpenLines::OfBackend->Tell(playerId, Calls::Session::SessionStream, notice);
//
// It is kept in memory. Who has none open hears nothing, and asks on coming back.
class OpenLines {
public:
    static inline const PerPeer<OpenLines> OfBackend;

    void Open(const std::string& id, std::string_view path, const std::string& owner,
        const std::string& device = {}) {
        Close(id);
        const auto line = _lines.emplace(id, Line{std::string(path), owner, device, {}}).first;
        _ofPlayer.emplace(owner, &line->second);
    }
    void Close(const std::string& id) {
        const auto line = _lines.find(id);
        if (line == _lines.end()) return;
        auto [each, end] = _ofPlayer.equal_range(line->second.Owner);
        while (each != end) each = each->second == &line->second ? _ofPlayer.erase(each) : std::next(each);
        _lines.erase(line);
    }

    template <class Request, class Response>
    bool Has(std::string_view player, StreamCall<Request, Response> call) const {
        return std::ranges::any_of(
            LinesOf(player), [&](const auto& line) { return line.second->Path == call.Path; });
    }
    bool HasOtherDevice(std::string_view player, std::string_view device) const {
        return std::ranges::any_of(
            LinesOf(player), [&](const auto& line) { return line.second->Device != device; });
    }
    template <class Request, class Response>
    void Tell(std::string_view player, StreamCall<Request, Response> call, const Response& news) {
        TellWhere([](const std::string&) { return true; }, player, call, news);
    }
    // Only on some of the devices on which the player is.
    template <class Condition, class Request, class Response>
    void TellWhere(Condition isMeant, std::string_view player, StreamCall<Request, Response> call,
        const Response& news) {
        const std::string text = news.SerializeAsString();
        for (const auto& [owner, line] : LinesOf(player))
            if (line->Path == call.Path && isMeant(line->Device)) line->Add(text);
    }
    // What has come since the last time.
    std::vector<std::string> Take(const std::string& id) {
        const auto line = _lines.find(id);
        return line == _lines.end() ? std::vector<std::string>() : std::exchange(line->second.News, {});
    }

private:
    struct Line {
        std::string Path, Owner, Device;
        std::vector<std::string> News;

        void Add(const std::string& text) {
            constexpr size_t most = 200;  // whoever doesn't listen fills no memory
            if ((News.empty() || News.back() != text) && News.size() < most) News.push_back(text);
        }
    };
    using Owners = std::multimap<std::string, Line*, std::less<>>;

    std::ranges::subrange<Owners::const_iterator> LinesOf(std::string_view player) const {
        const auto [first, end] = _ofPlayer.equal_range(player);
        return {first, end};
    }

    std::map<std::string, Line> _lines;
    Owners _ofPlayer;  // there may be thousands of others
};

}  // namespace Orvanta::Backend
