#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "server/Visitors.h"

struct nghttp2_hd_inflater;

namespace Orvanta::Backend {

// What a client says in HTTP/2, looked at before gRPC hears it: gRPC keeps all that is begun, whether it ever ends or not.
class Frames {
public:
    Frames(Visitors& all, std::shared_ptr<Visitor> machine);

    // The machine, or whom its proxy speaks for. No proxy says on one line what several people have to say at once.
    Visitor& Speaker() const { return *_speaker; }

    // Takes away what gRPC may hear, up to a header that hasn't come as a whole. Throws if no game speaks like that, or if its
    // machine has begun too much.
    std::string Take(std::string& heard);
    void NoteAnswer(std::string_view said);  // gRPC's: for a call that has ended no more will come

private:
    struct Head {
        size_t Size = 0;  // of what follows it
        int Type = 0;
        int Flags = 0;
        uint32_t Stream = 0;
    };
    struct Message {
        int Begun = 0;  // bytes of what says how long it is
        uint32_t Left = 0;
        Visitor::Share Room;
    };
    static Head HeadOf(std::string_view frame);
    void HearHeaders(std::string_view packed);
    void HearMessages(std::string_view data);

    Visitors& _all;
    std::shared_ptr<Visitor> _speaker;
    const bool _isAtHome;
    const std::unique_ptr<nghttp2_hd_inflater, void (*)(nghttp2_hd_inflater*)> _unpacker;
    Head _frame{
        .Size = 24, .Type = -1};  // each connection begins with so many bytes that are always the same
    std::map<uint32_t, Message> _messages;  // of each call, the one that hasn't ended
    std::string _said;                      // the last of an answer, if it ends within a head
    size_t _saidLeft = 0;                   // of the answer's frame
};

}  // namespace Orvanta::Backend
