/*
 * Checks the table of messages in two ways: a few ids and names by hand, then each entry of
 * MsgProtocol.inc against the types in the compiled message.pb.
 */
#include "app/MsgProtocol.h"

#include <google/protobuf/descriptor.pb.h>
#include <gtest/gtest.h>
#include <filesystem>
#include <fstream>
#include <set>

TEST(MsgProtocol, NamesTheBodyOfEachSide) {
    EXPECT_EQ(S_4007_LoginCheckPreRes2, 4007);
    EXPECT_EQ(MsgProtocol::msgReq(C_6_IdMsg), "msg.IdMsg");
    EXPECT_EQ(MsgProtocol::msgResp(S_6_IntIdMsg), "msg.IntIdMsg");
    EXPECT_EQ(MsgProtocol::reqName(309), "C_309_ItemExpand");
    // Id 309 has a request but no answer, and a missing name is an empty string.
    EXPECT_EQ(MsgProtocol::respName(309), "");
}

TEST(MsgProtocol, EveryBodyIsDefinedAndEveryIdStandsOnce) {
    // Looked up beside the running program, so the working directory does not matter.
    std::ifstream compiled(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "proto/message.pb", std::ios::binary);
    google::protobuf::FileDescriptorSet files;
    ASSERT_TRUE(files.ParseFromIstream(&compiled));
    std::set<std::string, std::less<>> types;
    for (const auto& file : files.file())
        for (const auto& type : file.message_type()) types.insert(file.package() + "." + type.name());

    for (std::string_view name : {
#define MSG(name) std::string_view(#name),
#include "app/MsgProtocol.inc"
#undef MSG
         }) {
        int id = messageId(name);
        bool request = name[0] == 'C';
        // Two entries of one side with the same id could not both get their own name back.
        EXPECT_EQ(name, request ? MsgProtocol::reqName(id) : MsgProtocol::respName(id));
        EXPECT_TRUE(types.contains(request ? MsgProtocol::msgReq(id) : MsgProtocol::msgResp(id))) << name;
    }
}
