/*
 * Compares MessageCodec with the protobuf library. definitions() describes one message type, which
 * is given both to the library's dynamic messages and, serialized, to the codec. Tests write a
 * message as protobuf text, let the library make the bytes, and compare what the codec decodes or
 * encodes. Other tests hand it raw bytes that the library would not write itself. Failures arrive
 * on two ways: decoding and adding types fill an error string, while misused records go to the
 * error handler, which the fixture collects.
 */
#include "native/codec.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include "core/json.h"
#include "core/report.h"

namespace pb = google::protobuf;

namespace {

using Definition = pb::FieldDescriptorProto;

// One message with a field of every kind, named a, b, c ... in this order and numbered from 1.
pb::FileDescriptorProto definitions() {
    pb::FileDescriptorProto file;
    file.set_name("test.proto");
    file.set_package("msg");
    pb::EnumDescriptorProto* colour = file.add_enum_type();
    colour->set_name("Colour");
    for (auto [name, number] : {std::pair("RED", 0), {"BLUE", 3}}) {
        colour->add_value()->set_name(name);
        // add_value() has just appended the entry, so the last one is the one to number.
        colour->mutable_value()->rbegin()->set_number(number);
    }
    pb::DescriptorProto* all = file.add_message_type();
    all->set_name("All");
    auto add = [&](Definition::Type type, bool repeated) {
        Definition* field = all->add_field();
        // Number and name both follow from the count of fields so far, this one included: the
        // third gets number 3 and the name 'c'.
        field->set_number(all->field_size());
        field->set_name(std::string(1, static_cast<char>('a' + all->field_size() - 1)));
        field->set_type(type);
        field->set_label(repeated ? Definition::LABEL_REPEATED : Definition::LABEL_OPTIONAL);
        // The message contains itself, which lets the tests nest it to any depth.
        if (type == Definition::TYPE_MESSAGE) field->set_type_name(".msg.All");
        if (type == Definition::TYPE_ENUM) field->set_type_name(".msg.Colour");
        return field;
    };
    for (auto type :
         {Definition::TYPE_DOUBLE, Definition::TYPE_FLOAT, Definition::TYPE_INT64, Definition::TYPE_UINT64, Definition::TYPE_INT32,
          Definition::TYPE_FIXED64, Definition::TYPE_FIXED32, Definition::TYPE_BOOL, Definition::TYPE_STRING, Definition::TYPE_MESSAGE,
          Definition::TYPE_BYTES, Definition::TYPE_UINT32, Definition::TYPE_ENUM, Definition::TYPE_SFIXED32, Definition::TYPE_SFIXED64,
          Definition::TYPE_SINT32, Definition::TYPE_SINT64})
        add(type, false);
    add(Definition::TYPE_INT32, true);
    add(Definition::TYPE_SINT64, true)->mutable_options()->set_packed(true);
    add(Definition::TYPE_STRING, true);
    add(Definition::TYPE_MESSAGE, true);
    // The field is v. Its number is changed after add(), so the following w and x still get 23 and
    // 24 from the count. A number of 5000 needs a tag of three bytes.
    add(Definition::TYPE_INT32, false)->set_number(5000);
    add(Definition::TYPE_INT64, false)->set_default_value("-1");
    add(Definition::TYPE_STRING, false)->set_default_value("-1");
    return file;
}

// The library's own dynamic messages stand against the codec.
struct Reference {
    Reference() {
        pb::FileDescriptorSet set;
        pool.BuildFile(definitions())->CopyTo(set.add_file());
        EXPECT_TRUE(codec.addTypes(set.SerializeAsString()));
    }
    std::unique_ptr<pb::Message> message() {
        return std::unique_ptr<pb::Message>(factory.GetPrototype(pool.FindMessageTypeByName("msg.All"))->New());
    }
    std::string bytesOf(const std::string& text) {
        auto all = message();
        EXPECT_TRUE(pb::TextFormat::ParseFromString(text, all.get()));
        return all->SerializeAsString();
    }
    std::string textOf(const std::string& bytes) {
        auto all = message();
        EXPECT_TRUE(all->ParseFromString(bytes));
        return all->ShortDebugString();
    }
    // The factory builds on descriptors from the pool, so the pool is declared first and destroyed
    // last.
    pb::DescriptorPool pool;
    pb::DynamicMessageFactory factory;
    MessageCodec codec;
};

// The codec is built with the base, before SetUp puts the handler in place.
class Codec : public testing::Test, protected Reference {
protected:
    void SetUp() override {
        // The handler holds a pointer to this fixture, so TearDown has to put the former one back
        // before the fixture is gone.
        before = setErrorHandler([this](const std::string& text) { reported.push_back(text); });
    }
    void TearDown() override { setErrorHandler(before); }
    std::vector<std::string> reported;
    ErrorHandler before;
};

}  // namespace

TEST_F(Codec, EveryKindOfFieldSurvivesTheRoundTrip) {
    // The second text takes the limits of the 64-bit types and 9007199254740993, which is 2^53 + 1
    // and would be rounded if it passed through a double. The last is an empty message.
    const char* texts[] = {
        ("a: 0.1 b: -2.5 c: -5 d: 7 e: -8 f: 9 g: 4000000000 h: true i: \"\\344\\270\\255\" j { e: 1 u { e: 2 } } k: \"\\000\\001\" l: 4000000000 "
         "m: BLUE n: -3 o: -4 p: -2147483648 q: -6 r: 1 r: -2 s: -1 s: 300 t: \"x\" t: \"a text of more than fifteen bytes\" u { i: \"one\" } u { } v: 6"),
        "c: -9223372036854775808 d: 18446744073709551615 f: 18446744073709551615 o: 9007199254740993 q: -9007199254740993 e: 0 i: \"\"", ""};
    for (const char* text : texts) {
        std::string bytes = bytesOf(text);
        Value record = codec.decode("msg.All", bytes);
        ASSERT_TRUE(record) << text;
        // Both sides are parsed and printed by the library, so the comparison does not depend on
        // how the codec orders or packs its bytes.
        EXPECT_EQ(textOf(codec.encode("msg.All", record)), textOf(bytes));
    }
    EXPECT_EQ(reported, std::vector<std::string>());
}

TEST_F(Codec, RecordsKeepPresenceAndKnowTheirType) {
    Value record = codec.decode("msg.All", bytesOf("c: 9007199254740993 e: 0 u { r: 4 }"));
    // A 64-bit number too large for a double is kept as text.
    EXPECT_EQ(record["c"], "9007199254740993");
    EXPECT_EQ(record["e"], 0);
    // An absent number reads as 0, yet has() tells it from e, which was sent as 0. Absent strings
    // and messages read as nothing, and absent lists as empty lists.
    EXPECT_EQ(record["l"], 0) << "a server need not send it";
    EXPECT_FALSE(record.has("l"));
    EXPECT_TRUE(record["i"].isNothing() && record["j"].isNothing());
    EXPECT_TRUE(record["w"] == -1 && record["x"] == "-1") << "as their definitions say";
    EXPECT_TRUE(record["r"].isList());
    EXPECT_EQ(record["u"][1]["r"][1], 4);
    EXPECT_TRUE(record["u"][1]["t"].isList());
    EXPECT_EQ(reported.size(), 0u);
    // The nested record knows its type too, so a misspelt name is reported, where an absent but
    // defined field is not.
    EXPECT_FALSE(record["u"][1]["tt"]);
    ASSERT_EQ(reported.size(), 1u);
    EXPECT_NE(reported[0].find("msg.All has no field \"tt\""), std::string::npos) << reported[0];
}

TEST_F(Codec, ReadsWhatOtherEncodersMayWrite) {
    using namespace std::string_literals;
    // A tag is the field number times 8 plus the wire form. \x92\x01 is 18 + 128 = 146 = 18 * 8 +
    // 2, so field 18, r, comes with a length, that is packed. The s values 1 and 3 are zigzag for
    // -1 and -2. Literals are split before digits, because a hex escape would swallow them.
    struct { const char* what; std::string bytes; const char* sameAs; } cases[] = {
        {"packed though not declared so", "\x92\x01\x02\x01\x02"s, "r: 1 r: 2"},
        {"not packed though declared so", "\x98\x01\x01\x98\x01\x03"s, "s: -1 s: -2"},
        {"a list with another field between", "\x90\x01\x01\x28\x05\x90\x01\x02"s, "r: 1 e: 5 r: 2"},
        {"a number twice, a message in two parts", "\x28\x01\x52\x02\x28\x01\x28\x02\x52\x02\x60\x03"s, "e: 2 j { e: 1 l: 3 }"},
        {"unknown fields of every form",
         "\xf8\x06\x01\xf9\x06"
         "12345678"
         "\xfa\x06\x01x\xfb\x06\x08\x01\xfc\x06\xfd\x06"
         "1234"
         "\x28\x07"s,
         "e: 7"},
        {"a known field in another form", "\x2a\x01x\x4a\x01y"s, "i: \"y\""},
    };
    for (const auto& c : cases) {
        Value record = codec.decode("msg.All", c.bytes);
        EXPECT_TRUE(record && record.same(codec.decode("msg.All", bytesOf(c.sameAs)))) << c.what;
    }
}

TEST_F(Codec, BadBytesGiveAnErrorAndNothing) {
    std::string body = bytesOf("a: 1 d: 300 g: 5 i: \"text\" j { i: \"inner\" } s: 1 s: 1000 t: \"x\"");
    // A cut between two fields is a valid shorter message, and so is the empty one; a cut within a
    // field is an error. The library decides which is which.
    for (size_t length = 0; length <= body.size(); ++length) {   // each cut agrees with the library
        std::string error, cut = body.substr(0, length);
        Value record = codec.decode("msg.All", cut, &error);
        EXPECT_EQ(bool(record), message()->ParseFromString(cut)) << length;
        EXPECT_EQ(bool(record), error.empty());
    }
    std::string nested;
    for (int depth = 0; depth < 1000; ++depth) {
        std::string size;
        // Writes the length as a varint, low seven bits first, with the high bit set while more
        // follow. 300 gives \xac, then 300 >> 7 = 2 gives \x02. The byte is appended before the
        // test, so a length of 0 also gets its byte.
        for (size_t n = nested.size(); (size += static_cast<char>(n >= 0x80 ? n | 0x80 : n)), n >= 0x80;) n >>= 7;
        nested = "\x52" + size + nested;
    }
    std::string error;
    // In turn: 1000 messages within each other, groups opened and not closed, a varint of more
    // than ten bytes, a string length of 2^64 - 1 that would overflow a sum with the position, and
    // the undefined wire form 6.
    for (const std::string& bytes : {nested, std::string(100000, '\x53'), "\x28" + std::string(11, '\xff'),
                                     std::string("\x4a\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01"), std::string("\x0e")}) {
        EXPECT_FALSE(codec.decode("msg.All", bytes, &error));
        EXPECT_NE(error, "");
    }
    EXPECT_FALSE(codec.decode("msg.None", "", &error));
    EXPECT_FALSE(codec.addTypes("no descriptors", &error));
}

TEST_F(Codec, EncodingTakesNumbersAsTextAndReportsWhatDoesNotFit) {
    EXPECT_EQ(textOf(codec.encode("msg.All", {{"c", "12345678901234567"}, {"i", 12}, {"e", true}, {"a", "0.5"}, {"u", List{Record{}}}})),
              "a: 0.5 c: 12345678901234567 e: 1 i: \"12\" u { }");
    EXPECT_EQ(reported.size(), 0u);
    // An unknown name, text that is no number, a number for a list, a list for a number, a number
    // for a message, a record for a string, and a key that is no name. The misfit is reported once
    // and left out in a way that keeps the bytes decodable.
    Value misfits[] = {
        Record{{"intvalue", 1}}, Record{{"e", "many"}},   Record{{"r", 1}}, Record{{"e", List{1}}},
        Record{{"j", 1}},        Record{{"i", Record{}}}, Record{{5, 1}},
    };
    for (const Value& record : misfits) {
        reported.clear();
        EXPECT_TRUE(codec.decode("msg.All", codec.encode("msg.All", record)));
        EXPECT_EQ(reported.size(), 1u) << toJson(record);
    }
    Value endless = Record{};
    // The record now contains itself, so encoding has to stop at some depth. It adds one report to
    // the one left from the last misfit, which makes 2.
    endless.set("j", endless);
    codec.encode("msg.All", endless);
    EXPECT_EQ(reported.size(), 2u);
    // Breaks the circle, through which the record would keep itself alive.
    endless.clear();
}

TEST_F(Codec, ABodyMayNotBecomeAnythingItLikes) {
    std::string emptyRecords, error;
    // The length is passed because the third byte is zero and would end a C string. Three bytes on
    // the wire become a whole record in memory, so 3 MB of body could grow far beyond its size;
    // the limit lies somewhere above the 10,000 accepted below.
    for (int i = 0; i < 1'000'000; ++i) emptyRecords.append("\xaa\x01\x00", 3);        // field 21, "u"
    EXPECT_FALSE(codec.decode("msg.All", emptyRecords, &error));
    EXPECT_EQ(error, "msg.All: it holds too much");
    EXPECT_EQ(codec.decode("msg.All", emptyRecords.substr(0, 3 * 10'000))["u"].size(), 10'000u);
}

TEST_F(Codec, AMessageFieldWithoutItsTypeIsRefused) {
    pb::FileDescriptorSet set;
    *set.add_file() = definitions();
    // Index 9 is the tenth field, j, the single field of message type. Its name has to appear in
    // the error.
    set.mutable_file(0)->mutable_message_type(0)->mutable_field(9)->clear_type_name();
    std::string error;
    EXPECT_FALSE(codec.addTypes(set.SerializeAsString(), &error));
    EXPECT_NE(error.find("field j"), std::string::npos);
}
