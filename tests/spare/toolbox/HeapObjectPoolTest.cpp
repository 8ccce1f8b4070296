#include "spare/toolbox/HeapObjectPool.h"
#include <gtest/gtest.h>

TEST(HeapObjectPoolTest, TellsObjectsWhatBecomesOfThem) {
    static std::string s_heard;
    struct Part : IHeapObjectInterface {
        void OnInit() override { s_heard = "i"; }
        void OnPop() override { s_heard += 'o'; }
        void OnPush() override { s_heard += 'u'; }
    };
    HeapObjectPool<Part>::PutObject(HeapObjectPool<Part>::GetObject());
    EXPECT_EQ(HeapObjectPool<Part>::GetCount(), 1u);
    HeapObjectPool<Part>::GetObject();
    EXPECT_EQ(s_heard, "iouo");
}
