#include <gtest/gtest.h>

#include "Core/Record.h"

// A record that is stored with another one inside it as a text.
namespace SharedModel {
namespace {

struct TestModelJson {
    int Id = 0;
    Core::Text Name;
    RECORD
};

struct TestModel;

struct TestEntity {
    int Id = 0;
    Core::Text Name;
    Core::Text Json = R"({"Id":123,"Name":"Dummy"})";
    std::shared_ptr<TestModel> ToModel() const;
    RECORD
};

struct TestModel {
    int Id = 0;
    Core::Text Name;
    std::shared_ptr<TestModelJson> Json;
    TestEntity ToEntity() const { return {Id, Name, Core::ToJson(Json, Core::JsonWriter::WithNulls)}; }
    TestEntity FakeSave() const { return ToEntity(); }
    RECORD
};

struct TestModelSecond {
    int Id = 0;
    Core::Text Name;
    Core::Text Address;
    RECORD
};

std::shared_ptr<TestModel> TestEntity::ToModel() const {
    return std::make_shared<TestModel>(Id, Name, Core::FromJson<TestModelJson>(Json));
}

DESCRIBE(TestModelJson)
    MEMBERS(Id, Name)
END
DESCRIBE(TestEntity)
    MEMBERS(Id, Name, Json)
END
DESCRIBE(TestModel)
    MEMBERS(Id, Name, Json)
END
DESCRIBE(TestModelSecond)
    MEMBERS(Id, Name, Address)
END

TEST(TestModels, KeepARecordAsAText) {
    const TestEntity entity{7, "Wick"};
    const auto model = entity.ToModel();
    EXPECT_EQ(model->Json->Id, 123);
    EXPECT_EQ(model->Json->Name, "Dummy");
    EXPECT_EQ(model->FakeSave().ToJson(), entity.ToJson());

    model->Json->Name = Core::Text();
    EXPECT_EQ(model->ToEntity().Json, R"({"Id":123,"Name":null})");
    EXPECT_THROW((TestEntity{7, "Wick", "{"}.ToModel()), Core::FormatError);
}

TEST(TestModels, ShareWhatTheyHaveInCommon) {
    const auto second = Core::FromJson<TestModelSecond>(TestEntity{7, "Wick"}.ToJson());
    EXPECT_EQ(second->Id, 7);
    EXPECT_EQ(second->Name, "Wick");
    EXPECT_TRUE(second->Address.IsNull());
}

}  // namespace
}  // namespace SharedModel
